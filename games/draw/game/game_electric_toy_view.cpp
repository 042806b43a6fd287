/*
 * Plays a one-page story in which the bear ends up riding the toy the child has drawn. ChangeSkin
 * measures how high the drawing is in its middle and keeps that in mRoof; PlantAerial, RoofIsLower
 * and SitOnToy turn it into poses, so a skin has to be put on before TakePhotoComplete runs.
 * PlayStartPlot ends by asking for the teaching video, and TakePhotoComplete ends by sending the
 * place of the bear's face along with the call for the result.
 */
#include "games/draw/game/game_electric_toy_view.h"

#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

// What the bear says, by question: at the sight of the toy, after the loop, and when it gets on.
constexpr ByQuestion audioStr42{"game/role_game04_02_1", "game/role_game04_02_2", "game/role_game04_02_3"};
constexpr ByQuestion audioStr43{"game/role_game04_03_1", "game/role_game04_03_2", "game/role_game04_03_3"};
constexpr ByQuestion audioStr44{"game/role_game04_04_1", "game/role_game04_04_2", "game/role_game04_04_3"};

constexpr float kToySize = 680;         ///< Of the drawing's place in the loop.
constexpr float kFaceAboveLesson = 340; ///< Where the bear's face is when it rides the lesson's toy.
constexpr int kPoseTrack = 1;           ///< The question's, which has been answered.

const Story& kElectricToy = stories.Add({
    .chapter = 1,
    .level = 3,
    .scene = "Game_Electric_Toy",
    .drawPage = "13",
    .storyTitle = "电动玩具",
    .pages = {{GameType::Game_Electric_Toy,
               {{"game/os_game04_03_1", "game/os_game04_03_2", "game/os_game04_03_3"}, kReady, kWatch},
               Turn::Ahead}},
    .ipName = "electric_toy_ip.prefab",
    .mascotStates =
        {
            {20400, "idle", Looped},
            {20401, "idle_expect", Looped},
            {20402, "idle_expect2", Once},
            {20403, "speak_1", Once, "idle_expect"},
            {20404, "speak_2", Once},
            {20405, "speak_3", Once},
            {20406, "speak_4", Once},
            {20407, "idle_end", Looped},
        },
});

} // namespace

COMPONENT(GameElectricToyView);

GameElectricToyView::GameElectricToyView() : StoryView(kElectricToy) {}

void GameElectricToyView::OnCreated()
{
    bgImg = Get<Image>("BG/bg");
    carEffectSkele = Get<Puppet>("BG/CarEffect");
    Music("The_Electric_Toy");
    StoryView::OnCreated();
}

void GameElectricToyView::OnStarted()
{
    LoadBackgrounds({bgImg});
    StoryView::OnStarted();
}

void GameElectricToyView::Init()
{
    skele = {MascotFigure()};
    StoryView::Init();
}

void GameElectricToyView::ChangeSkin(const std::string& image, int skin)
{
    StoryView::ChangeSkin(image, skin);
    // Measured again at every change of skin, from the picture that is worn now. Until the first
    // change mRoof is 1, a toy as high as its picture.
    mRoof = HeightInMiddle(PictureAsIfAlone(Worn(image, skin)));
}

void GameElectricToyView::PlantAerial() const
{
    // The pose is held at the share of the picture left free above the roof: a roof at 0.6 gives
    // 0.4, and one at the top edge gives 0.
    MascotFigure()->Hold("planted", 1 - mRoof, kPoseTrack);
}

float GameElectricToyView::RoofIsLower() const
{
    // Positive for a toy lower than the lesson's: a roof at 0.6 gives 0.17, one at 0.9 gives
    // -0.13. SitOnToy takes its direction from the sign and its distance from the size.
    constexpr float kLessonRoof = 0.77f;
    return kLessonRoof - mRoof;
}

/// "speak_4" sets the bear, and the duck on its head, on a roof like the lesson's. This brings them to the toy's own.
Routine GameElectricToyView::SitOnToy()
{
    constexpr float kTopOfJump = 0.55f; // In "speak_4".
    const Ref<Puppet> riders = MascotFigure();
    const float lower = RoofIsLower();
    const Name way = lower > 0 ? "sink" : "soar";
    co_await Seconds(kTopOfJump);
    riders->Play(way, false, kPoseTrack);
    // The animation is stopped part of the way through: with a roof at 0.6, "sink" plays for 0.17
    // of its length and is then held at 0.17. Both lines need the same share, or the riders would
    // jump when the wait ends.
    co_await Seconds(std::abs(lower) * riders->Length(way));
    riders->Hold(way, std::abs(lower), kPoseTrack);
}

// clang-format off
Routine GameElectricToyView::PlayStartPlot()
{
    CloseUp({0, -640}, 1.5f, 1150, Over(1.5f));
    Mascot(20400, Looping);  Voice("game/os_game04_02");                                  co_await Seconds(2.4);
                                                                                          co_await Seconds(0.5);
    Framing(object(), 0, 0, 1, Over(1));
    Mascot(20403);                                                                        co_await Seconds(2.4);
    Voice("game/role_game04_01_" + Variant());                                            co_await Seconds(1.764);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine GameElectricToyView::TakePhotoComplete()
{
    PlantAerial();  Mascot(20402);                                                        co_await Seconds(1.5);
    Effect("effcet_foodshow", ANIMALMATH);                                                co_await Seconds(0.5);
    CloseUp({0, -180}, 1.3f, 1250, Over(1));
    Mascot(20404);  Voice(OfQuestion(audioStr42));
        Plays(carEffectSkele, "card");  Effect("effect_gatheractive01_1");                co_await Seconds(4.1);
    Framing(object(), 0, 0, 1, Over(1));
    Mascot(20405);                                                                        co_await Seconds(1);
    Effect("effect_game04_car");                                                          co_await Seconds(2.3);
    Voice(OfQuestion(audioStr43));                                                        co_await Seconds(3.367);
    CloseUp({0, -40}, 1.5f, 1165, Over(1.5f));
    // SitOnToy is started and not awaited, so the riders are brought to the right height while
    // "speak_4" and the voice go on.
    Mascot(20406);  Start(SitOnToy());  Voice(OfQuestion(audioStr44));                    co_await Seconds(3.7);
    Mascot(20407);                                                                        co_await Seconds(2);
    // The face moves with the roof, by the same share of the drawing's 680: a roof at 0.6 puts it
    // at 340 - 0.17 * 680 = 224.4.
    Send(CMD_RESULT_SHOW, Seen({0, kFaceAboveLesson - RoofIsLower() * kToySize, 0}));
}
// clang-format on

} // namespace Zelto::Draw
