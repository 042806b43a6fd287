/*
 * Stages the story of the tree, with the drawing worn by the mascot's own puppet. To look up the
 * tall park, Pan shifts the background and the bear together, and LookAtTheGround puts both back,
 * while CloseUp and Framing change the frame of the whole. PlayStartPlot leads to the teaching
 * video. TakePhotoComplete plays the throw, the shaking and the finds, with ShowFinds running
 * beside it, and ends in the result screen.
 */
#include "games/draw/sport/sport_near_tree_view.h"

namespace Zelto::Draw {
namespace {

// The resting places of park and bear. A pan that moves one has to move the other by as much, or
// the bear would slide over the ground.
constexpr float kParkX = -595, kParkY = -1600, kBearY = -918, kBearScale = 1.2f;
constexpr float kParkPanSeconds = 0.8f;
constexpr Vec2 kHeap{45, -600};
constexpr float kHeapWidth = 1180;

const Story& kNearTree = stories.Add({
    .chapter = 2,
    .level = 3,
    .scene = "Sport_Near_Tree",
    .drawPage = "17",
    .storyTitle = "树上的玩具",
    .pages = {{GameType::Sport_Near_Tree,
               {{"sport/os_sport04_03_01", "sport/os_sport04_03_02", "sport/os_sport04_03_03"}, kReady, kWatch}}},
    .ipName = "near_tree_ip.prefab",
    .mascotStates =
        {
            {30400, "idle", Once},
            {30401, "idle_2", Once},
            {30402, "idle_expect", Looped},
            {30403, "shake", Once},
            {30404, "speak1", Once},
            {30405, "speak2", Once},
            {30406, "speak3", Once},
            {30407, "throw", Once, "idle_2"},
        },
});

} // namespace

COMPONENT(SportNearTreeView);

SportNearTreeView::SportNearTreeView() : StoryView(kNearTree) {}

void SportNearTreeView::OnCreated()
{
    bgSkyTrans = Get("BG/bg/bg_play1");
    tree = bgSkyTrans->Get<Puppet>("Tree");
    endTargetPos = Get("BG/EndPos");
    Music("Don't_Play_near_the_Tree");
    // Sets x for good: later moves of the park change y alone.
    PutAt(bgSkyTrans, kParkX, kParkY);
    StoryView::OnCreated();
}

void SportNearTreeView::OnStarted()
{
    LoadBackgrounds({bgSkyTrans->Get<Image>("ground"), bgSkyTrans->Get<Image>("bg_grass")});
    StoryView::OnStarted();
}

void SportNearTreeView::Init()
{
    // The bear's figure has to be known before LookAtTheGround places it.
    skele = {drawGameObj = MascotFigure()};
    LookAtTheGround();
    StoryView::Init();
}

void SportNearTreeView::Pan(float parkY, float bearY) const
{
    // Both tweens share one duration, so that bear and park keep together on the way.
    TweenLocalY(bgSkyTrans, parkY, kParkPanSeconds);
    TweenLocalY(drawGameObj->object(), bearY, kParkPanSeconds);
}

void SportNearTreeView::LookAtTheGround() const
{
    PutAtY(bgSkyTrans, kParkY);
    // Sets x and scale as well, so a new Init undoes the 200 and 0.8 from the end of the story.
    PutAt(drawGameObj, 0, kBearY, kBearScale);
}

// clang-format off
Routine SportNearTreeView::PlayStartPlot()
{
                                                                                          co_await Seconds(1);
    Voice("sport/os_sport04_02");                                                         co_await Seconds(6.038);
                                                                                          co_await Seconds(0.5);
    Send(CMD_VEDIO_SHOW, gameQuestion);
}

Routine SportNearTreeView::TakePhotoComplete()
{
    CloseUp({0, -150}, 1.35f, 1200, Over(1));
    Mascot(30404);                                                                        co_await Seconds(1.25);
    Effect("effcet_foodshow");                                                            co_await Seconds(1.85);
    Voice("sport/role_sport04_01");                                                       co_await Seconds(1.95);
    Framing(object(), 0, 0, 1, Over(0.8f));
    Mascot(30407);                                                                        co_await Seconds(1.5);
    Effect("effect_sport04_bang");                                                        co_await Seconds(0.9);
    Effect("effect_sport04_chuckle");                                                     co_await Seconds(1.944);
                                                                                          co_await Seconds(0.5);
    // From -1600 to -3030 and from -918 to -2348 are both moves of -1430, so the bear stays on its
    // spot of ground.
    Pan(-3030, -2348);                                                                    co_await Seconds(0.8);
    // The next bang falls 0.6 seconds into this pan of 0.8, and the 0.2 after it lets the pan end.
    Pan(kParkY, kBearY);                                                                  co_await Seconds(0.6);
    Effect("effect_sport04_bang");                                                        co_await Seconds(0.2);
                                                                                          co_await Seconds(1);
    Effect("effect_sport04_chuckle");                                                     co_await Seconds(1.676);
    Pan(-3400, -2720);                                                                    co_await Seconds(0.8);
                                                                                          co_await Seconds(1.147);
    Voice("sport/os_sport04_03");                                                         co_await Seconds(3.097);
    CloseUp({-60, -220}, 1.35f, 1200, Over(0));
    // Jumps back to the ground in the same moment as the cut above, so no pan is seen.
    LookAtTheGround();  Mascot(30405);                                                    co_await Seconds(0.4);
    Voice("sport/role_sport04_02");                                                       co_await Seconds(3.967);
    Framing(object(), 0, 0, 1, Over(1));
    Mascot(30403);  Plays(tree, "shake");                                                 co_await Seconds(1.3);
    Effect("effect_sport04_sough");                                                       co_await Seconds(1.5);
    Effect("effect_sport04_sough");                                                       co_await Seconds(1.5);
    Effect("effect_sport04_sough");                                                       co_await Seconds(1.533);
    // Here both get -2700, in place of the usual 682 units between them, so the bear changes its
    // place against the park.
    PutAtY(drawGameObj, -2700);  PutAtY(bgSkyTrans, -2700);  Mascot(30406);               co_await Seconds(1.8);
    PutAt(drawGameObj, 200, kBearY, 0.8);  PutAtY(bgSkyTrans, kParkY);
        Effect("effect_sport04_splash");                                                  co_await Seconds(0.2);
    // Started and not awaited, so the close-ups run while the bear speaks. They take 7.6 seconds,
    // within the 10.267 waited below.
    Start(ShowFinds());
    Effect("effect_sport04_boom");  Voice("sport/role_sport04_03");                       co_await Seconds(10.267);
    Mascot(30402);  Voice("sport/os_sport04_04");                                         co_await Seconds(3.127);
                                                                                          co_await Seconds(1);
    Send(CMD_RESULT_SHOW, Seen(endTargetPos->LocalPosition()));
}

// The umbrella, the kite and the shoe, as the bear names them.
Routine SportNearTreeView::ShowFinds()
{
    // Each wait here is longer than its move, which leaves time to look: 2.8 seconds for a move of
    // 1.
    CloseUp(kHeap, 1.4f, kHeapWidth, Over(1));                                            co_await Seconds(2.8);
    CloseUp({kHeap.x, -700}, 1.55f, kHeapWidth, Over(0.6f));                              co_await Seconds(2.4);
    CloseUp({kHeap.x, -450}, 1.75f, kHeapWidth, Over(0.6f));                              co_await Seconds(1.4);
    // Back to the whole heap. No step follows in this routine, so the move is not waited for.
    CloseUp(kHeap, 1.4f, kHeapWidth, Over(1));
}
// clang-format on

} // namespace Zelto::Draw
