/*
 * Tells a two-page story in a cave: walking and digging on the first page, the key and the opening
 * of the chest on the second. Two layers are framed at the same time: bgTrans zooms in on the
 * scene, and FitCloseUp shares out the whole view so that bear and chest both have room. OnFrame
 * eases bgTrans while a camera flag is set; the stories set the flag and start FitCloseUp
 * together, and give both one second.
 */
#include "games/draw/game/game_treasure_hunter_view.h"

namespace Zelto::Draw {
namespace {

/// What the close-ups show: the bear with its arms spread, and the chest with the key above it.
constexpr float kBearAndChestWidth = 1110, kBearAndChestX = -15;

/// The cave goes by while the bear walks on the spot, and brings the star along, in his "idle" and "speak_1".
constexpr float kWay = 850, kWaySeconds = 3.8f;

const Story& kTreasureHunter = stories.Add({
    .chapter = 1,
    .level = 2,
    .scene = "Game_Treasure_Hunter",
    .drawPage = "11",
    .storyTitle = "宝藏探险家",
    .pages = {{GameType::Game_Treasure_Hunter1, {{"game/os_game03_03"}, kReady, kWatch}, Turn::Upright},
              {GameType::Game_Treasure_Hunter2, {{"game/os_game03_05"}, kReady, kWatch}, Turn::Lying}},
    .ipName = "treature_ip.prefab",
    .mascotStates =
        {
            {20300, "idle", Looped},
            {20301, "idle_2", Looped},
            {20302, "idle_3", Looped},
            {20303, "speak_1", Once},
            {20304, "speak_2", Once, "idle_2"},
            {20305, "speak_3", Once},
            {20306, "speak_4", Once},
            {20307, "speak_4_2", Once},
            {20308, "speak_5", Once},
            {20309, "shovel_in", Once},
            {20310, "key_in", Once, "key_idle"},
            {20311, "key_idle", Looped},
            {20312, "open", Once},
            {20313, "speak_6", Once},
            {20314, "idle_end", Looped},
        },
});

} // namespace

COMPONENT(GameTreasureHunterView);

GameTreasureHunterView::GameTreasureHunterView() : TwoPageView(kTreasureHunter) {}

void GameTreasureHunterView::OnCreated()
{
    bgTrans = Get("BG");
    bg = Get<Image>("BG/bg");
    endTargetPos = Get("BG/EndPos");
    keyEffectSkele = Get<Puppet>("BG/KeyEffect");
    Music("treasure_hunter");
    TwoPageView::OnCreated();
}

void GameTreasureHunterView::OnStarted()
{
    LoadBackgrounds({bg});
    PutAtX(bg, kWay);
    Hide(keyEffectSkele);
    // The view opens zoomed in and off its middle; FirstStory takes its first second to bring it
    // back to scale 1.
    Framing(object(), 65, 70, 1.3f);
    TwoPageView::OnStarted();
}

void GameTreasureHunterView::Init()
{
    skele = {MascotFigure()};
    TwoPageView::Init();
}

void GameTreasureHunterView::OnFrame()
{
    TwoPageView::OnFrame();
    // The two flags pull bgTrans to different goals, so they must not be set at once; the stories
    // use one each, for a second. The -225 that goes to FitCloseUp is the middle of the -450 and 0
    // used here, at the same scale of 1.2, and has to change along with them.
    if (isCameraSwitch)
        EaseToward(bgTrans, 0, 0, 0, 0, 1.5);
    if (isStep1CameraSwitch)
        EaseToward(bgTrans, -450, 0, 0, 0, 1.2);
}

void GameTreasureHunterView::FitCloseUp(float x, float scale, Over time) const
{
    // The shift brings the middle of bear and chest to the middle of the view. With x -225 and
    // scale 1.2 the pair is 1110 * 1.2 = 1332 wide and its middle lies at -15 * 1.2 - 225 = -243,
    // so the shift is 243 where share is 1, and 194.4 where it is 0.8.
    const float share = ShareFor(kBearAndChestWidth * scale);
    const float shift = -(kBearAndChestX * scale + x) * share;
    // Without a time this is a cut. The stories use it so when bgTrans is cut to a new framing
    // too, and both layers then jump in the same moment.
    if (time.seconds > 0)
        Framing(object(), shift, 0, share, time);
    else
        Framing(object(), shift, 0, share);
}

void GameTreasureHunterView::WalkOn() const
{
    // The cave goes from the 850 set in OnStarted to -850, which is 1700 in 3.8 seconds or about
    // 447 a second. The pace is even because the bear walks on the spot: an eased start or end
    // would make its feet slide over the ground.
    MovesX(bg, -kWay, kWaySeconds).SetEase(Ease::Linear);
}

// clang-format off
Routine GameTreasureHunterView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    if (IsFirstPage()) {
        Mascot(20300, Looping);                                                           co_await Voice("game/os_game03_02");
                                                                                          co_await Seconds(0.5);
        Mascot(20303);  WalkOn();                                                         co_await Seconds(1);
        Voice("game/role_game03_01");                                                     co_await Seconds(5.433);
        Mascot(20304);                                                                    co_await Seconds(0.553);
        Voice("game/role_game03_02");                                                     co_await Seconds(2.833);
                                                                                          co_await Seconds(1);
    } else {
                                                                                          co_await Seconds(0.5);
    }
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine GameTreasureHunterView::FirstStory()
{
    Framing(object(), 0, 0, 1, Over(1));
    Mascot(20309);                                                                        co_await Seconds(1.303);
    Effect("effect_traffic04_down");                                                      co_await Seconds(0.697);
    Mascot(20305);                                                                        co_await Seconds(1.308);
    Voice("game/role_game03_03");                                                         co_await Seconds(1.692);
    isStep1CameraSwitch = true;  FitCloseUp(-225, 1.2f, Over(1));                         co_await Seconds(1);
    // The flag is cleared when the second given to FitCloseUp is over, so the digging starts with
    // the camera's move done.
    isStep1CameraSwitch = false;  Mascot(20306);  Effect("effect_digground");             co_await Seconds(3.666);
    Voice("game/role_game03_04");                                                         co_await Seconds(1.434);
                                                                                          co_await Seconds(0.5);
    Framing(bgTrans, 0, 0, 0, 0, 1.5);  FitCloseUp(0, 1.5f);  Mascot(20307);              co_await Seconds(0.2);
    Voice("game/role_game03_05");                                                         co_await Seconds(2.167);
    // The layers were framed separately and have to be put to rest separately; one left out would
    // keep its part of the close-up.
    RestFraming(bgTrans);  RestFraming(object());
        Mascot(20308);  Voice("game/role_game03_06");                                     co_await Seconds(4.367);
    Mascot(20302);                                                                        co_await Seconds(2);
    if (GoToNextPage())
        AskForPage();
}

Routine GameTreasureHunterView::SecondStory()
{
    Mascot(20310);                                                                        co_await Seconds(2);
    isCameraSwitch = true;  FitCloseUp(0, 1.5f, Over(1));                                 co_await Seconds(1);
    // Hidden since OnStarted, the key's effect is seen for 1.553 + 0.8 = 2.353 seconds and goes
    // again before the cut to the chest.
    isCameraSwitch = false;  Show(keyEffectSkele);  Effect("effect_collectappear");
        Plays(keyEffectSkele, "tanchu").Then("xh", Once);  Voice("game/role_game03_07");  co_await Seconds(1.553);
                                                                                          co_await Seconds(0.8);
    Hide(keyEffectSkele);  Framing(bgTrans, -450, 0, 0, 0, 1.2);  FitCloseUp(-225, 1.2f);
        Mascot(20312);                                                                    co_await Seconds(2.1);
    Effect("effect_openbox");                                                             co_await Seconds(1.294);
    Effect("effect_blink");                                                               co_await Seconds(2.806);
    Framing(bgTrans, 0, 0, 0, 0, 1.5);  FitCloseUp(0, 1.5f);  Mascot(20313);              co_await Seconds(0.3);
    Voice("game/role_game03_08");                                                         co_await Seconds(2.367);
    Mascot(20314);                                                                        co_await Seconds(2);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}
// clang-format on

} // namespace Zelto::Draw
