/*
 * Tells a two-page story: the bear leaves the room and arrives at a house door on the first page,
 * and hangs lanterns under fireworks on the second. OnStarted hides the village, the door and the
 * fireworks; OnLoadSkeleton has the last two cast, and the stories count on the callbacks having
 * delivered their puppets. The stories run on waits, but two things happen beside them: OnFrame
 * moves the camera while isStep1CameraSwitch is set, and the end of the door's animation calls
 * OnDoorOpen.
 */
#include "games/draw/game/game_spring_festival_view.h"

#include "engine/device/screen.h"
#include "foundation/log/log.h"

namespace Zelto::Draw {
namespace {

constexpr float kRunBeyondEdge = 300;
constexpr float kPartyWidth = 1100; ///< From one guest to the last.
constexpr Vec3 kScaleBeforeHouse{0.3f, 0.3f, 1};
constexpr Vec3 kInTheDoor{-459, -595, 0}, kUnderFirstHook{-553.6f, -614, 0};
constexpr Vec2 kBesideTheDoor{-389, -595};
constexpr Vec2 kFirstHook{-556, -466}, kBetweenLanterns{-471, -440}, kHouseAndSky{-480, -230};
// The widths say how much of the village should fill the view, and kClosest caps the zoom that
// follows from them: a view 1920 wide would ask for 1920 / 230 = 8.3 at the first hook and gets 6.
constexpr float kFirstHookWidth = 230, kLanternsWidth = 320, kClosest = 6;
constexpr Vec2 kLastShot{520, 880};

const Story& kSpringFestival = stories.Add({
    .chapter = 1,
    .level = 1,
    .scene = "Game_Spring_Festival",
    .drawPage = "9",
    .storyTitle = "新年快乐",
    .pages = {{GameType::Game_Spring_Festival1, {{"game/os_game02_03"}, kReady, kWatch}},
              {GameType::Game_Spring_Festival2, {kReady, kWatch}}},
    .ipName = "spring_festival_ip.prefab",
    .mascotStates =
        {
            {20200, "idle", Looped},
            {20201, "speak_1", Once, "idle2"},
            {20202, "idle2", Looped},
            {20203, "idle_picture_in", Once},
            {20204, "speak_2", Once},
            {20205, "speak_3", Once},
            {20206, "run", Looped},
            {20207, "open", Once},
            {20208, "close", Looped},
            {20209, "speak_4", Once, "idle_3"},
            {20210, "idle_3", Looped},
            {20211, "idle_4", Once},
            {20212, "speak_5", Once},
            {20213, "speak_6", Once},
            {20214, "speak_7", Once},
            {20215, "idle_end", Looped},
        },
});

} // namespace

COMPONENT(GameSpringFestivalView);

GameSpringFestivalView::GameSpringFestivalView() : TwoPageView(kSpringFestival) {}

void GameSpringFestivalView::OnCreated()
{
    bg_3 = Get<Image>("BG/bg_3");
    bg = Get<Image>("BG/bg");
    door = Get("BG/Door");
    fireworks = Get("BG/Fireworks");
    endTargetPos = Get("BG/EndPos");
    Music("Spring_Festival");
    TwoPageView::OnCreated();
}

void GameSpringFestivalView::OnStarted()
{
    LoadBackgrounds({bg, bg_3});
    Hide(bg_3, door, fireworks);
    TwoPageView::OnStarted();
}

void GameSpringFestivalView::OnLoadSkeleton(const EventArgument&)
{
    // The puppet is to be had from the callback, not from the return of Cast. FirstStory needs
    // aniDoorObject, and SecondStory needs aniFireworksObject.
    Cast("spring_festival_door", door, {this, [this](Ref<Puppet> house) { aniDoorObject = house; }});
    Cast("spring_festival_firework", fireworks, {this, [this](Ref<Puppet> bursts) { aniFireworksObject = bursts; }});
}

void GameSpringFestivalView::Init()
{
    skele = {drawObject1 = MascotFigure()};
    TwoPageView::Init();
}

void GameSpringFestivalView::OnFrame()
{
    TwoPageView::OnFrame();
    // FirstStory sets the flag for one second, and in that time each frame draws the view nearer
    // to its goal. With room for 1.5 * 1100 = 1650 the goal is scale 1.5 and y 400 * 0.5 = 200;
    // otherwise it is scale 1 and y 0.
    if (isStep1CameraSwitch) {
        // Where not all guests would fit, the whole room is seen instead, to the lion at its edge.
        const float scale = ShareFor(1.5f * kPartyWidth) < 1 ? 1 : 1.5f, y = 400 * (scale - 1);
        EaseToward(object(), 0, y, 0, y, scale);
    }
}

void GameSpringFestivalView::RunOff() const
{
    const Vec3 from = drawObject1->object().LocalPosition();
    // x is counted from the middle, so half the screen's width is its right edge. On a screen 1920
    // wide the bear runs to 960 + 300 = 1260, out of sight, and keeps its height.
    const Vec2 to{float(Screen().width / 2) + kRunBeyondEdge, from.y};
    Log::I("run pos is:{},{},{},{}", from.x, Screen().width, to.x, to.y);
    Send(CMD_IP_WALK, to);
}

void GameSpringFestivalView::OnDoorOpen()
{
    Log::I("aniDoorObject ===> door open");
    Plays(aniDoorObject, "open_idle", Looping);
    // The bear was hidden at the edge of the room and at another size, so it is placed and scaled
    // before Show. The other way round it could be seen for a moment in the wrong place.
    PutBeforeHouse(kInTheDoor);
    Show(drawObject1);
    Send(CMD_IP_WALK, kBesideTheDoor);
    Mascot(20206);
    MinorEffect("effect_game02_run", Looping);
}

void GameSpringFestivalView::PutBeforeHouse(Vec3 place) const
{
    drawObject1->object().SetLocalPosition(place);
    drawObject1->object().SetScale(kScaleBeforeHouse);
}

void GameSpringFestivalView::LookAt(Vec2 place, float scale, float seconds) const
{
    // A place comes to the middle when the village is shifted by its coordinates, scaled and
    // negated: at scale 6, kFirstHook {-556, -466} needs a shift of {3336, 2796}. The cap has to
    // come first, as the shift must use the scale that is really shown.
    scale = std::min(scale, kClosest);
    Framing(Get("BG"), -place.x * scale, -place.y * scale, scale, Over(seconds));
}

void GameSpringFestivalView::Firework() const
{
    Effect("effect_game02_fire");
    Show(fireworks);
    Plays(aniFireworksObject, "fireworks");
}

// clang-format off
Routine GameSpringFestivalView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    if (IsFirstPage()) {
        Mascot(20200, Looping);                                                           co_await Voice("game/os_game02_02");
                                                                                          co_await Seconds(0.5);
        Mascot(20201);                                                                    co_await Seconds(0.1);
        Voice("game/role_game02_01");                                                     co_await Seconds(6.5);
    } else {
                                                                                          co_await Voice("game/os_game02_05");
                                                                                          co_await Seconds(0.5);
    }
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine GameSpringFestivalView::FirstStory()
{
    Framing(object(), 0, 1300, 0, 1300, 2.5);                                             co_await Seconds(1);
    Mascot(20203);                                                                        co_await Seconds(1);
    Effect("effcet_foodshow");                                                            co_await Seconds(1);
                                                                                          co_await Seconds(0.5);
    isStep1CameraSwitch = true;                                                           co_await Seconds(1);
    // Clearing the flag stops the easing wherever it has got to, so the one second before this is
    // the camera's whole time to arrive.
    isStep1CameraSwitch = false;  Mascot(20204);                                          co_await Seconds(0.5);
    Voice("game/role_game02_02");                                                         co_await Seconds(2.849);
    Mascot(20205);                                                                        co_await Seconds(0.3);
    Voice("game/role_game02_03");                                                         co_await Seconds(2.5);
    Mascot(20206);  RunOff();  MinorEffect("effect_game02_run", Looping);                 co_await Seconds(1.5);
    StopMinorEffect();                                                                    co_await Seconds(0.5);
    // Room and village change places while the bear is hidden. The framing of the whole view is
    // put to rest here, since the close-up now lies on the BG.
    Hide(drawObject1, bg);  Show(bg_3, door);
        RestFraming(object());  Framing(Get("BG"), 1800, 2000, 4.5);
        Effect("effect_game02_opendoor");
        // OnDoorOpen starts the looping steps, and the StopMinorEffect after this wait ends them.
        // "open" therefore has to finish within the 1.5 seconds, or the steps would begin after
        // the stop and go on.
        Plays(aniDoorObject, "open").OnComplete({this, [this] { OnDoorOpen(); }});        co_await Seconds(1.5);
    StopMinorEffect();                                                                    co_await Seconds(0.2);
    Effect("effect_game02_closedoor");  Plays(aniDoorObject, "close").Then("close_idle"); co_await Seconds(0.3);
    Mascot(20209);                                                                        co_await Seconds(0.5);
    Voice("game/role_game02_04");                                                         co_await Seconds(4);
                                                                                          co_await Seconds(2);
    if (GoToNextPage())
        AskForPage();
}

Routine GameSpringFestivalView::SecondStory()
{
    const Ref<Object> village = Get("BG");
    Mascot(20211);                                                                        co_await Seconds(1);
    Effect("effcet_foodshow");                                                            co_await Seconds(0.95);
    Mascot(20212);                                                                        co_await Seconds(0.28);
    Voice("game/role_game02_05");                                                         co_await Seconds(4.553);
    LookAt(kFirstHook, object().Size().x / kFirstHookWidth, 0.4f);  Framing(object(), -60, 0, 0.93f, Over(0.4f));
        TweenLocalPosition(drawObject1->object(), kUnderFirstHook, 0.4f);
        Mascot(20213);  Effect("effect_game02_hang");                                     co_await Seconds(1);
    LookAt(kBetweenLanterns, object().Size().x / kLanternsWidth, 0.9f);                   co_await Seconds(2.984);
    Voice("game/role_game02_06");                                                         co_await Seconds(1.116);
    Mascot(20214);                                                                        co_await Seconds(1.6);
    Voice("game/role_game02_07");                                                         co_await Seconds(1.116);
    // The smaller ratio lets the whole 520 by 880 be seen: a view of 1920 by 1080 gives 3.69 and
    // 1.23, so there the height decides.
    LookAt(kHouseAndSky, std::min(object().Size().x / kLastShot.x, object().Size().y / kLastShot.y), 0.9f);
        Framing(object(), 0, 0, 1, Over(0.9f));
        Firework();                                                                       co_await Seconds(2.351);
    Firework();                                                                           co_await Seconds(2.351);
    // This wait is one second shorter, and the second after "idle_end" makes up for it, so the
    // third burst also gets 2.351 seconds before the result.
    Firework();                                                                           co_await Seconds(1.351);
    Mascot(20215);                                                                        co_await Seconds(1);
    // LookAt has left the village zoomed and shifted, so the end position is passed together with
    // the village it lies in.
    Send(CMD_RESULT_SHOW, SeenIn(village, endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
