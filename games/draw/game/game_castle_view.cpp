/*
 * Stages a two-page beach story: the first drawing joins the bear's sand castle play, and the
 * second is a flag that the bear fetches and brings to the castle. Five figures come from the
 * scene and the mascot itself is a sixth, and Init picks which of them make up the current page's
 * list. The stories move the background, the bear and the camera separately, so much of the
 * walking is really the beach sliding past. Counted waits keep those moves apart, and the castle
 * changes parent near the end, after the last slide.
 */
#include "games/draw/game/game_castle_view.h"

#include <algorithm>

#include "engine/device/screen.h"
#include "foundation/log/log.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto::Draw {
namespace {

// Together with the next value this decides where PlaceWave puts the wave: so far in from half the
// screen's width, but not nearer the middle than 203.
constexpr float kWaveFromEdge = 1077;
constexpr float kWaveBesideCastle = 203;
// The opening view, used again at the end of the bucket scene so that the camera returns to where
// it started.
constexpr Vec2 kBearAndCastle{-115, -156};
constexpr float kBearAndCastleWidth = 1070;
constexpr Vec3 kPlantedFlag{500, 130, 0};

// The second page, the flag, is marked as Turn::OffPole; the first keeps the default turn.
const Story& kCastle = stories.Add({
    .chapter = 1,
    .level = 0,
    .scene = "Game_Castle",
    .drawPage = "7",
    .storyTitle = "堆沙堡",
    .pages = {{GameType::Castle1, {{"os_game01_03"}, kReady, kWatch}},
              {GameType::Castle2,
               {{"os_game01_05_1", "os_game01_05_2", "os_game01_05_3"}, kReady, kWatch},
               Turn::OffPole}},
    .ipName = "castle_ip.prefab",
    .mascotStates =
        {
            {20100, "idle", AsAsked},
            {20101, "speak_1", AsAsked, "idle"},
            {20102, "idle_1", AsAsked},
            {20103, "speak_2", AsAsked},
            {20104, "speak_3", AsAsked},
            {20105, "speak_4", AsAsked},
            {20106, "speak_5", AsAsked},
            {20107, "idle_happy", AsAsked},
            {20108, "speak_6", AsAsked, "idle_expect"},
            {20109, "flag_in", AsAsked},
            {20110, "speak_7", AsAsked},
            {20111, "run", AsAsked},
            {20112, "pick_up", AsAsked},
            {20113, "run2", AsAsked},
            {20114, "speak_8", AsAsked},
            {20115, "idle_2", AsAsked},
            {20116, "idle_expect", AsAsked},
        },
});

} // namespace

COMPONENT(GameCastleView);

GameCastleView::GameCastleView() : TwoPageView(kCastle) {}

void GameCastleView::OnCreated()
{
    bgTrans = Get("BG/bg");
    gameTrans = Get("Game/Beach");
    Music("Build_The_Castle");
    TwoPageView::OnCreated();
}

void GameCastleView::OnStarted()
{
    LoadBackgrounds({bgTrans->Get<Image>()});
    // Over(0) sets the view without a visible move, before the base class starts the page.
    CloseUp(kBearAndCastle, 1.22f, kBearAndCastleWidth, Over(0));
    Mascot(20100);
    TwoPageView::OnStarted();
}

void GameCastleView::OnLoadSkeleton(const EventArgument&)
{
    Cast("castle_beach", gameTrans, {this, [this](Ref<Puppet> wave) { waveSkele = wave; }});
    // Bucket and shovel are hidden as soon as they arrive, since the bear's own animations tell
    // the bucket scene. FirstStory shows them when it is over.
    Cast("castle_bucket", bgTrans, {this, [this](Ref<Puppet> bucket) { Hide(bucketSkele = bucket); }});
    Cast("castle_flag", bgTrans, {this, [this](Ref<Puppet> flag) { flagSkele = flag; }});
    Cast("castle_sand", bgTrans, {this, [this](Ref<Puppet> castle) { sandCastleSkele = castle; }});
    Cast("castle_shovel", bgTrans, {this, [this](Ref<Puppet> shovel) { Hide(shoveSkele = shovel); }});
}

void GameCastleView::Init()
{
    // The mascot is fetched here and kept, because SecondStory moves it about through this field.
    drawObject1 = MascotFigure();
    if (IsFirstPage())
        skele = {drawObject1, drawObject1, sandCastleSkele, bucketSkele};
    else
        skele = {flagSkele, drawObject1};
    TwoPageView::Init();
}

void GameCastleView::ChangeSkin(const std::string& image, int skin)
{
    Log::I("do change skin:{}, change skin ID is:{}", image, skin);
    TwoPageView::ChangeSkin(image, skin);
}

void GameCastleView::PlaceWave() const
{
    // A screen 2800 wide gives 1400 - 1077 = 323, which is used. One 2400 wide gives 123, so the
    // wave stays at 203. The two meet at a width of 2560. When the picture is not lying, the wave
    // keeps the place it has.
    if (IsLying())
        PutAtX(waveSkele, std::max(kWaveBesideCastle, float(Screen().width / 2) - kWaveFromEdge));
}

// clang-format off
Routine GameCastleView::PlayStartPlot()
{
    // The introduction is for the first page; the second asks for its drawing after one second.
    if (IsFirstPage()) {
        Voice("os_game01_02");                                                            co_await Seconds(2.824);
                                                                                          co_await Seconds(0.5);
        Mascot(20101, Looping);  Voice("role_game01_01");                                 co_await Seconds(2);
    }
                                                                                          co_await Seconds(1);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine GameCastleView::FirstStory()
{
    Mascot(20102);                                                                        co_await Seconds(1.7);
    Effect("effect_bucketdrop");                                                          co_await Seconds(0.3);
    Mascot(20103);  Voice("role_game01_02");                                              co_await Seconds(4.833);
    Mascot(20104);  Voice("role_game01_03");  Effect("effect_shovelsand");                co_await Seconds(1.762);
    Effect("effect_sandin");                                                              co_await Seconds(0.319);
                                                                                          co_await Seconds(1.104);
    // The camera needs 1.2 seconds and the next view is set about 4.4 seconds from here, so the
    // two moves do not overlap.
    CloseUp({-110, -240}, 1.7f, 1150, Over(1.2f));
    Voice("role_game01_04");                                                              co_await Seconds(1.862);
    Effect("effect_bucketflip");                                                          co_await Seconds(0.353);
    Mascot(20105);  Voice("role_game01_05");                                              co_await Seconds(1.7);
    Effect("effect_bucketget");                                                           co_await Seconds(0.531);
    // Returns to the opening view in 2.5 seconds, just within the 2.66 of the line spoken
    // meanwhile.
    CloseUp(kBearAndCastle, 1.22f, kBearAndCastleWidth, Over(2.5f));
    Mascot(20106);  Voice("role_game01_06");                                              co_await Seconds(2.66);
    Plays(sandCastleSkele, "sand_castle_idle", Looping);                                  co_await Seconds(0.34);
    Mascot(20107, Looping);                                                               co_await Seconds(0.5);
    Mascot(20108);  Voice("role_game01_07");                                              co_await Seconds(1.9);
    // The real bucket and shovel appear now and remain in view when the page is turned a second
    // later.
    Show(bucketSkele, shoveSkele);  Plays(bucketSkele, "idle_tong", Looping);             co_await Seconds(1);
    if (GoToNextPage())
        AskForPage();
}

Routine GameCastleView::SecondStory()
{
    const Ref<Object> bear = drawObject1->object(), castle = sandCastleSkele->object();
                                                                                          co_await Seconds(0.5);
    Framing(object(), 0, 0, 1, Over(1));
    // Background and bear slide for one second, but the wave starts after half of it, so it rolls
    // in while the beach is still moving.
    TweenLocalX(bgTrans, -1150, 1);  TweenLocalX(bear, -1800, 1);                         co_await Seconds(0.5);
    PlaceWave();  Plays(waveSkele, "flag_in");  Effect("effect_wave");                    co_await Seconds(1.5);
    Plays(flagSkele, "flag_idle", Looping);                                               co_await Seconds(2.167);
    Hide(waveSkele);                                                                      co_await Seconds(0.5);
    // These are jumps, not moves. The slide above ended long before, so nothing is still pulling
    // at the bear or the background.
    PutAtX(bear, -330);  PutAtX(bgTrans, -1050);  PutAt(Get("BG/Sun"), -60, 900); // Clear of the flag on the castle.
        Mascot(20116, Looping);  Plays(drawObject1, "admiring", Looping);                 co_await Seconds(0.3);
    Mascot(20110);  Voice("role_game01_08_" + Variant());                                 co_await Seconds(1.7);
    // The beach shifts by 26 and the bear by 180 in the same 0.733 seconds, which is also the
    // wait, so the steps end before it bends down.
    Mascot(20111);  Effect("effect_sandwalk");  TweenLocalX(bgTrans, -1024, 0.733);
        TweenLocalX(bear, -150, 0.733);                                                   co_await Seconds(0.733);
    Mascot(20112);                                                                        co_await Seconds(0.3);
    // Hidden 0.3 seconds into the "pick_up" animation, the separate flag leaves the beach as the
    // bear takes it.
    Hide(flagSkele);                                                                      co_await Seconds(0.633);
    // The bear keeps its place while the beach slides 1254 past it, from -1024 to 230, and brings
    // the castle along.
    Mascot(20113);  Effect("effect_sandwalk");  TweenLocalX(bgTrans, 230, 0.733);         co_await Seconds(0.733);
    // The castle leaves the background for the bear's parent without changing its place in the
    // world. This has to wait until the slide is over, because until then the background carries
    // it.
    castle->SetParent(bear->Parent(), Keep::World);
    CloseUp({115, -110}, 1.18f, 1280, Over(1));
        Mascot(20114);  Effect("effect_sandput");  Voice("role_game01_09");               co_await Seconds(2.533);
    Mascot(20115, Looping);                                                               co_await Seconds(2);
    // The flag's place goes through Seen() before it is sent as the spot for the result.
    BackToFirstPage();  Send(CMD_RESULT_SHOW, Seen(kPlantedFlag));
}
// clang-format on

} // namespace Zelto::Draw
