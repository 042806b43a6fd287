/*
 * Plays a story with two drawings on a single puppet that holds hero, robot, litter and bin, so
 * most changes are a new animation or a new camera shot rather than a new figure. PlayStartPlot1
 * leads to the first drawing, FirstPage ends by turning the page to the second, and SecondPage
 * ends the level. Workshop and puppet carry over from one routine to the next without being shown
 * again.
 */
#include "games/drawrenk/timed/clean_robot_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kCleanRobot = stories.Add({
    .chapter = 3,
    .level = 3,
    .scene = "CleanRobotRENKGame",
    .drawPage = "31",
    .storyTitle = "清洁机器人",
    .pages = {{GameType::CleanRobot_1, {{"cleanrobot/draw2_robot_os02"}, kFaceGrows, kWatch}},
              {GameType::CleanRobot_2, {{"cleanrobot/draw2_robot_os03"}, kWatch}, Turn::Upright}},
    .voiceFolder = "cleanrobot",
    .music = "draw2_bgm_carefree",
});

} // namespace

COMPONENT(CleanRobotView);

CleanRobotView::CleanRobotView() : TimedView(kCleanRobot) {}

Routine CleanRobotView::OnLoadSkeleton()
{
    co_await LoadScenery("cleanrobot_bg_a", "bgA");
    bzkSSSkele = co_await LoadFigure("cleanrobot_bzk_ss", bgTrans->Get("Skele"));
}

// bzkSSSkele is in both inner lists, one for each page, because the same puppet acts before and
// after either drawing.
void CleanRobotView::LoadSkeleFinish()
{
    robotBgTrans = bgTrans->Get("robotbg");
    thinkBgTrans = bgTrans->Get<Thinking>("thinkbg");
    skele = {{bzkSSSkele}, {bzkSSSkele}};
}

// No coroutine itself: it picks one and hands its Routine to the caller. Any page other than 0
// gets the ending.
Routine CleanRobotView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? FirstPage() : SecondPage();
}

// clang-format off
Routine CleanRobotView::PlayStartPlot1()
{
                                                                                  co_await Seconds(1);
    Voice("draw2_robot_os01");  Plays(bzkSSSkele, "pick");                        co_await Seconds(5.9);
    CloseUpOf(kTired);  Voice("draw2_robot_lumo01");  Plays(bzkSSSkele, "speak_1");
                                                                                  co_await Seconds(4.067);
    Voice("draw2_robot_lumo02");  Plays(bzkSSSkele, "speak_2");                   co_await Seconds(3.333);
    // Awaits the thought picture itself instead of a number of seconds, so the next cut moves
    // along if Think takes longer.
    WholeStage();                                                                 co_await thinkBgTrans->Think();
    // 1.05 + 0.45 s make up the 1.5 s of the transition, with the change from thought to workshop
    // in between. The workshop then stays until SecondPage hides it.
    TransCamera(1.5f);                                                            co_await Seconds(1.05);
    CloseUp(0, 640, 1.7f);  Hide(thinkBgTrans);  Show(robotBgTrans);
        Put(bzkSSSkele, 0, -850);  Plays(bzkSSSkele, "speak_4");                  co_await Seconds(0.45);
    Voice("draw2_robot_lumo04");                                                  co_await Seconds(10.267);
                                                                                  co_await Seconds(2);
    RequestTeaching();
}

Routine CleanRobotView::FirstPage()
{
    Plays(bzkSSSkele, "in_1");  StarAt(-245, -640);                               co_await Seconds(2);
    // The idle loops, so the figure is still in motion when the page is turned and SecondPage
    // begins with a second of waiting.
    Plays(bzkSSSkele, "in1_idle", Looping);  Voice("draw2_robot_lumo05");         co_await Seconds(5.59);
    TurnPage();
}

Routine CleanRobotView::SecondPage()
{
                                                                                  co_await Seconds(1);
    Plays(bzkSSSkele, "in_2");  StarAt(150, -400);                                co_await Seconds(2);
    Plays(bzkSSSkele, "in1_idle2", Looping);  Voice("draw2_robot_lumo06");        co_await Seconds(5.224);
    // Again a change inside a 1.5 s transition, here after 0.9 s with 0.6 s left. speak_3 is
    // called at the change and once more when the voice starts.
    TransCamera(1.5f);                                                            co_await Seconds(0.9);
    Hide(robotBgTrans);  Put(bzkSSSkele, 260, -850);  CloseUpOf(kBinAndRobot);
        Plays(bzkSSSkele, "speak_3");                                             co_await Seconds(0.6);
    Voice("draw2_robot_lumo07");  Plays(bzkSSSkele, "speak_3");                   co_await Seconds(2);
    MinorEffect("effect_draw2_robot01");  Plays(bzkSSSkele, "pick_2");            co_await Seconds(3.5);
    // These two shots differ only in their first number, -1200 and -165, so the frame moves
    // sideways by 1035 and keeps its size. The puppet plays pick_2 through both moves and is given
    // no new cue until the frame is back.
    CloseUpOf(kFarOut);                                                           co_await Seconds(3.3);
    CloseUpOf(kHomeAgain);                                                        co_await Seconds(5.267);
    Plays(bzkSSSkele, "speak_5");                                                 co_await Seconds(2.6);
    CloseUpOf(kBinned, 2);  Voice("draw2_robot_lumo08");                          co_await Seconds(6.317);
    Voice("draw2_robot_robot01");                                                 co_await Seconds(1.416);
    // Loops so that the picture stays alive behind whatever End brings up.
    Plays(bzkSSSkele, "end_idle", Looping);                                       co_await Seconds(2);
    End({110, -400, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
