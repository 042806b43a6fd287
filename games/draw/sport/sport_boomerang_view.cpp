/*
 * Stages the boomerang story, with the drawing worn by the mascot's own puppet. The opening
 * routine ends by asking for the teaching video, and TakePhotoComplete plays the rest up to the
 * result screen. It switches the sky on and sets the speed of the clouds through isShowBg1 and
 * moveSpeed, which OnFrame reads on each frame. ChangeSkin measures the drawing beforehand,
 * because SeatOwl needs its height near the end.
 */
#include "games/draw/sport/sport_boomerang_view.h"

#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

constexpr int kSeatTrack = 2;
constexpr float kFlightCloudLimit = 1800;
constexpr float kLastShotWidth = 1200; ///< From the owl's window to the boomerang.

// A state gives its number, its animation, whether it loops, and what follows: 30107 plays flying2
// once and goes on to sorry.
const Story& kBoomerang = stories.Add({
    .chapter = 2,
    .level = 0,
    .scene = "Sport_Boomerang",
    .drawPage = "14",
    .storyTitle = "无敌回旋镖",
    .pages = {{GameType::Sport_Boomerang, {{"sport/os_sport01_03"}, kReady, kWatch}}},
    .ipName = "boomerang_ip.prefab",
    .mascotStates =
        {
            {30100, "idle", Once},
            {30101, "speak_1", Once, "idle"},
            {30102, "speak_2", Once, "idle"},
            {30103, "speak_3", Once, "idle_expect"},
            {30104, "idle_expect", Looped},
            {30105, "flying", Once},
            {30106, "sorry", Looped},
            {30107, "flying2", Once, "sorry"},
        },
});

} // namespace

COMPONENT(SportBoomerangView);

SportBoomerangView::SportBoomerangView() : StoryView(kBoomerang) {}

void SportBoomerangView::OnCreated()
{
    bgTrans = Get("BG/bg");
    bg1Trans = Get("BG/bg1");
    bgCloudTrans = bg1Trans->Get("cloud");
    endTargetPos = Get("BG/EndPos");
    PauseMusic();
    PutAt(bgTrans, -1016, -352, 1.5);
    Hide(bg1Trans);
    StoryView::OnCreated();
}

void SportBoomerangView::OnStarted()
{
    LoadBackgrounds({bgTrans->Get<Image>("bg_boomerang1")});
    // A move over 0 seconds is a cut, so the level opens close up.
    CloseUp({0, -500}, 1.45f, 1150, Over(0));
    StoryView::OnStarted();
}

void SportBoomerangView::Init()
{
    // The puppet that wears the drawing is the mascot itself, and it is set before the base class
    // runs its Init.
    skele = {drawGameObj = MascotFigure()};
    StoryView::Init();
}

void SportBoomerangView::ChangeSkin(const std::string& image, int skin)
{
    StoryView::ChangeSkin(image, skin);
    // Measured anew for each skin. Until the first one mSeat is 1, as for a drawing that fills its
    // picture.
    mSeat = HeightInMiddle(PictureAsIfAlone(Worn(image, skin)));
}

/// In the end the owl sits on the drawing, whatever its shape.
void SportBoomerangView::SeatOwl() const
{
    // The higher the drawing, the earlier the point at which the pose is held: a height of 0.75
    // gives 0.25. A track of its own keeps the pose apart from the flight animation.
    drawGameObj->Hold("seated", 1 - mSeat, kSeatTrack);
}

void SportBoomerangView::OnFrame()
{
    StoryView::OnFrame();
    if (!isShowBg1)
        return;
    Drift(bgCloudTrans, moveSpeed);
    // A cloud past either edge comes in again at the other: at 1805 copysign gives -1800. This
    // serves both directions of the flight.
    if (const float x = bgCloudTrans->LocalPosition().x; std::abs(x) > kFlightCloudLimit)
        PutAtX(bgCloudTrans, std::copysign(kFlightCloudLimit, -x));
}

// clang-format off
Routine SportBoomerangView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    Mascot(30101, Looping);                                                               co_await Seconds(1.2);
    // The wait beside a cue is the time until the next one; the voice itself is not awaited.
    Voice("sport/role_sport01_01");                                                       co_await Seconds(3.967);
    Voice("sport/os_sport01_02");                                                         co_await Seconds(5.921);
                                                                                          co_await Seconds(0.5);
    Mascot(30104);                                                                        co_await Seconds(0.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine SportBoomerangView::TakePhotoComplete()
{
    const float share = ShareFor(kLastShotWidth);
    Mascot(30102);                                                                        co_await Seconds(0.8);
    Effect("effcet_foodshow");                                                            co_await Seconds(1.6);
    Voice("sport/role_sport01_02");                                                       co_await Seconds(2.267);
    Mascot(30103);                                                                        co_await Seconds(0.5);
    Voice("sport/role_sport01_03");                                                       co_await Seconds(2.321);
                                                                                          co_await Seconds(1.5);
    MinorEffect("effect_sport01_boomerang");  Music("Watch_Out_for_the_Boomerang");       co_await Seconds(0.846);
    // The sky is shown and isShowBg1 set together, since OnFrame leaves the clouds still without
    // the flag.
    Framing(object(), 0, 0, 1);  Mascot(30105);  Show(bg1Trans);  isShowBg1 = true;  moveSpeed = -10;
        PutAtY(drawGameObj, -500);                                                        co_await Seconds(7.65);
    // The clouds turn round for the way back.
    moveSpeed = 10;                                                                       co_await Seconds(1.15);
    Voice("sport/role_sport01_04");                                                       co_await Seconds(3.5);
    Hide(bg1Trans);  isShowBg1 = false;  PutAtY(drawGameObj, -1012);  Mascot(30107);
        SeatOwl();                                                                        co_await Seconds(1.3);
    Voice("sport/role_sport01_05");                                                       co_await Seconds(2.5);
    PauseMusic();  Effect("effect_sport01_breakthewindow");
        Framing(object(), -270, 0, 1);  PutAt(bgTrans, -1600, -1158, 4.5);
        PutAt(drawGameObj, 28, -870);                                                     co_await Seconds(1.233);
    // The share scales the offset along with the size: at 0.8 the frame would be 160 to the side.
    Framing(object(), 200 * share, 0, share);  PutAt(bgTrans, -1464, -493, 2.25);
        Voice("sport/os_sport01_04");                                                     co_await Seconds(4);
                                                                                          co_await Seconds(2);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
