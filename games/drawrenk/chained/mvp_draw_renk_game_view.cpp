/*
 * Runs a chase in four plots with three drawing pages between them. The hero is steered by
 * commands through Mascot and Send, while the bear, the valley and the camera are handled here
 * directly. Each drawing plot ends in PauseRunScene, and the next one begins with ResumRunScene.
 * Streaks stand in for the valley while a drawing makes its entrance. OnFrame carries the
 * movements that run frame by frame, and the plots start and stop them through flags.
 */
#include "games/drawrenk/chained/mvp_draw_renk_game_view.h"

#include "engine/device/screen.h"
#include "games/drawrenk/level/ip_view.h"
#include "games/kit/camera/camera_switch_util.h"

namespace Zelto::DrawRENK {
namespace {

/// The widest tree, where it lands before the bear comes.
constexpr float kTreeWidth = 1080;
/// That tree and the bear who sits against it, with a little air on both sides.
constexpr float kCrashWidth = 1430, kMiddleOfCrash = -110;

// The first page names no spoken line of its own: PlayStartPlot1 speaks draw2_mvp_os01 just before
// it calls PlayTipsVedio.
const Draw::Story& kMvp = stories.Add({
    .chapter = 1,
    .level = 0,
    .scene = "MvpDrawRENKGame",
    .drawPage = "9",
    .storyTitle = "碧波山谷追逐战",
    .pages = {{GameType::MvpRENK_1, {kWatch}, Turn::Ahead},
              {GameType::MvpRENK_2, {{"mvp/draw2_mvp_os05"}, kWatch}, Turn::Ahead},
              {GameType::MvpRENK_3,
               {{"mvp/draw2_mvp_os03_1", "mvp/draw2_mvp_os03_2", "mvp/draw2_mvp_os03_3"}, kWatch}}},
    .voiceFolder = "mvp",
    .music = "draw2_bgm_carefree",
});

} // namespace

COMPONENT(MvpDrawRENKGameView);

MvpDrawRENKGameView::MvpDrawRENKGameView() : ChainedView(kMvp) {}

Routine MvpDrawRENKGameView::OnLoadSkeleton()
{
    // The streaks, the tree and the black shadow are already in the scene and only looked up. The
    // valley and the other figures have to be loaded.
    runBg = Get("runBG/runBg");
    tree = Get<Puppet>("BG/tree");
    blackShadowTrans = Get<Image>("BG/BlackShadow");

    bgATrans = co_await LoadScenery("mvp_bg_a", "bgA");
    bgBTrans = co_await LoadScenery("mvp_bg_b", "bgB", 1);
    ipSkeletonGraphic = co_await LoadFigure("mvp_dvr", skele_parent);
    dvrZSkele = co_await LoadFigure("mvp_dvr_z", skele_parent);
    dvrBSkele = co_await LoadFigure("mvp_dvr_b", skele_parent);
    bzkCSkele = co_await LoadFigure("mvp_bzk", Get("BG/IP"));
    bzkCSkele->object().name = "bzk";
    bzkSSSkele = co_await LoadFigure("mvp_bzk_ss", Get("BG/IP"));
    bzkZSkele = co_await LoadFigure("mvp_bzk_z", Get("BG/IP"));
}

void MvpDrawRENKGameView::LoadSkeleFinish()
{
    valley.bgs = {bgATrans, bgBTrans};
    Hide(ipSkeletonGraphic, dvrZSkele, dvrBSkele, bzkCSkele, bzkZSkele);
    // All the figures share the ground at -1050, or differ only in x and size. The talking bear
    // waits at 2000, outside the hero's close-up.
    Put(ipSkeletonGraphic, 900, -1050, 1);
    Put(dvrZSkele, 2000, -1050, 1.1f);
    Put(dvrBSkele, 2000, -1050, 1.1f);
    Put(bzkCSkele, 0, -1050, 1);
    Put(bzkSSSkele, 0, -1050, 1.1f);
    Put(bzkZSkele, 0, -1050, 1.1f);
    Plays(bzkSSSkele, "1idle", Looping);
    // One group for each page of kMvp. Shoes and car both go with the running hero, the tree with
    // its falling figure and with the one that lies on the ground with the bear.
    skele = {{bzkCSkele}, {bzkCSkele}, {tree, dvrBSkele}};
}

void MvpDrawRENKGameView::OnFrame()
{
    ChainedView::OnFrame();
    // Eases a little further on each frame for as long as the flag is set. The plot's wait, not a
    // target reached, ends the movement.
    if (isCameraSwitchReset)
        EaseToward(bgTrans, 0, 300, 0, 300, 1.3f);
    if (isBgAEnlarge)
        Draw::CameraSwitchUtil::UpdateRectCameraSwitch(*bgATrans, 4096, 650, -4096, 650, 1.75f, 1.5f, 0.015f);
    valley.BGMove();
}

// Freezes the hero, the bear's animation, the minor effect and the valley. Glides are not touched,
// so a plot has to wait for its own before it calls this.
void MvpDrawRENKGameView::PauseRunScene()
{
    Send(CMD_IP_PAUSE);
    ipSkeletonGraphic->timeScale = 0;
    StopMinorEffect();
    valley.IsBgMove = false;
}

// Undoes only part of PauseRunScene: the hero and the bear's animation run again. The valley stays
// still until a plot sets IsBgMove, which allows the streaks to be shown first.
void MvpDrawRENKGameView::ResumRunScene() const
{
    Send(CMD_IP_RESUM);
    ipSkeletonGraphic->timeScale = 1;
}

void MvpDrawRENKGameView::ShowStrip(bool isUpright) const
{
    // The angle is set on every call, to 0 as well, because the turn from an earlier plot would
    // otherwise remain: the second plot leaves 90, the third needs 0.
    runBg->Get("Streaks")->SetAngles({0, 0, isUpright ? 90.f : 0.f});
    Show(runBg);
    Hide(bgATrans, bgBTrans);
}

void MvpDrawRENKGameView::ShowValley() const
{
    Hide(runBg);
    Show(bgATrans, bgBTrans);
}

// clang-format off
Routine MvpDrawRENKGameView::PlayStartPlot1()
{
                                                                                  co_await Seconds(0.5);
    Voice("draw2_mvp_os04");                                                      co_await Seconds(5.928);
    Plays(bzkSSSkele, "2");  Voice("draw2_mvp_lumo04");                           co_await Seconds(2.767);
    CloseUp(0, 500, 1.5f);  Plays(bzkSSSkele, "3");                               co_await Seconds(0.3);
    MinorEffect("draw2_effect_mvp01");                                            co_await Seconds(0.392);
    MinorEffect("draw2_effect_varkshow");                                         co_await Seconds(1.641);
    // The bear stands at 2000, which the scale of 1.5 makes 3000. Moving the stage by -2955 brings
    // him to 45, near the middle.
    CloseUp(-2955, 500, 1.5f);
        Hide(bzkSSSkele);  Show(dvrZSkele);  Plays(dvrZSkele, "idle");            co_await Seconds(0.3);
    Plays(dvrZSkele, "speak").Then("idle");  Voice("draw2_mvp_vark01");           co_await Seconds(4);
    CloseUp(0, 500, 1.5f);
        Hide(dvrZSkele);  Show(bzkZSkele);  Plays(bzkZSkele, "idle");             co_await Seconds(0.5);
    Plays(bzkZSkele, "speak").Then("speak_idle");  Voice("draw2_mvp_lumo01");     co_await Seconds(3.5);
                                                                                  co_await Voice("draw2_mvp_os01");
    PauseRunScene();  PlayTipsVedio();
}

Routine MvpDrawRENKGameView::PlayStartPlot2()
{
    const Ref<Puppet> bear = ipSkeletonGraphic;
    // The bear's animation was stopped by the pause, so resuming comes first. The hero is sized,
    // placed and given his entrance before he is shown.
    ResumRunScene();  Hide(bzkZSkele, bzkSSSkele, dvrZSkele, bear);  ShowStrip(true);
        CloseUpOf({0, -400, 940, 1779});
        Scale(bzkCSkele, 3.3f);  PutHero(0);  Mascot(IPView::In1);  Show(bzkCSkele);
                                                                                  co_await Seconds(0.4);
    Star();                                                                       co_await Seconds(3.6);
    CloseUp(0, 1000, 2);  ShowValley();  valley.IsBgMove = true;
        Scale(bzkCSkele, 1);  Mascot(IPView::Run1);  Music("draw2_bgm_chase01");
        // The bear enters from 3000 and needs 3.5 seconds to reach 800, which is exactly the 1.5
        // and 2 seconds waited before the camera begins to move.
        Plays(bear, "run_1", Looping);  Put(bear, 3000, -1050);  Show(bear);  GlideX(bear, 800, 3.5f);
        MinorEffect("draw2_effect_mvp04", Looping);                               co_await Seconds(1.5);
    VoiceOf("effect", "draw2_effect_vark");                                       co_await Seconds(2);
    isCameraSwitchReset = true;                                                   co_await Seconds(0.5);
    // The flag is cleared before the timed move to kChase, so that OnFrame no longer eases the
    // stage towards another framing.
    isCameraSwitchReset = false;  CloseUpOf(kChase, 2);
        Voice("draw2_mvp_vark05");  GlideX(bzkCSkele, -230, 2);
        Plays(bear, "run_5").Then("run_1");  GlideX(bear, 300, 3);                co_await Seconds(2);
    Mascot(IPView::Run3);                                                         co_await Seconds(1.5);
    Voice("draw2_mvp_lumo07");                                                    co_await Seconds(2.5);
    Voice("draw2_mvp_lumo05");  Mascot(IPView::Run2);  valley.bgSpeed = 2000;
        Plays(bear, "run_1", Looping);                                            co_await Seconds(1.5);
    // Only 3 of the glide's 5 seconds are waited for. The bear is then still on his way out to the
    // right, where he changes into skates before gliding back to 400.
    GlideX(bear, 4300, 5);                                                        co_await Seconds(3);
    bear->outfit = "skates";  bear->Restart();
        Plays(bear, "run_2", Looping);  GlideX(bear, 400, 2);                     co_await Seconds(2);
    Voice("draw2_mvp_vark02");  Plays(bear, "run_6").Then("run_2");               co_await Seconds(2.863);
    StopMinorEffect();                                                            co_await Voice("draw2_mvp_os02");
    PauseRunScene();  PauseMusic();  TurnPage();
}

Routine MvpDrawRENKGameView::PlayStartPlot3()
{
    const Ref<Puppet> bear = ipSkeletonGraphic;
    ResumRunScene();  Music("draw2_bgm_chase01");  Hide(bear);  ShowStrip(false);
        CloseUp(0, 300, 1.3f);
        Scale(bzkCSkele, 1.538f);  PutHero(0);  Mascot(IPView::In2);              co_await Seconds(1.5);
    VoiceOf("effect", "draw2_effect_mvp03");  Star();                             co_await Seconds(1.5);
    CloseUpOf(kChase);  ShowValley();  valley.IsBgMove = true;  Mascot(IPView::Qqq, Looping);
        // The hero returns to scale 1 from the 1.538 of his entrance. PutHero changes only x and
        // keeps his height.
        Plays(bear, "run_1", Looping);  Show(bear);  Scale(bzkCSkele, 1);  PutHero(-270);
        Scale(bear, kBesideCar);                                                  co_await Seconds(0.5);
    GlideX(bear, 420, 3);                                                         co_await Voice("draw2_mvp_lumo06");
                                                                                  co_await Seconds(1);
    Mascot(IPView::Run4, Looping);  GlideX(bzkCSkele, -2000, 2);
        Voice("draw2_mvp_vark08");  Plays(bear, "run_7").Then("run_1", Once);     co_await Seconds(2.863);
    // The valley speeds up from the 2000 set in the second plot. No plot lowers it again.
    valley.bgSpeed = 2500;  Voice("draw2_mvp_vark09");  Plays(bear, "run_4", Looping);
        GlideX(bzkCSkele, -270, 3.2f);                                            co_await Seconds(3.2);
    // The three waits of 0.5, 1.6 and 1.1 seconds make 3.2, enough for the bear's 3 second glide,
    // with the same line spoken twice on the way.
    Mascot(IPView::Qqq, Looping);  GlideX(bear, 425, 3);                          co_await Seconds(0.5);
    Voice("draw2_mvp_lumo06");                                                    co_await Seconds(1.6);
    Voice("draw2_mvp_lumo06");                                                    co_await Seconds(1.1);
    Mascot(IPView::Run5);
        // The hero's line hangs on the effect as a callback and does not hold up the plot. The
        // fixed 5.6 seconds have to cover both.
        VoiceOf("effect", "draw2_effect_mvp05", {this, [this] { Voice("draw2_mvp_lumo02"); }});
                                                                                  co_await Seconds(5.6);
    PauseRunScene();  PauseMusic();  TurnPage();
}

Routine MvpDrawRENKGameView::PlayStartPlot4()
{
    const Ref<Puppet> bear = ipSkeletonGraphic;
    ResumRunScene();  Music("draw2_bgm_chase01");  PutHero(0);  Hide(bzkCSkele, bear);
        ShowStrip(true);  CloseUp(0, 300, 1.3f);  Show(tree);  Plays(tree, "animation");
        // The length is read after Plays has started the animation, so the wait follows the tree's
        // fall even if its duration changes.
        VoiceOf("effect", "draw2_effect_drop");                                   co_await Seconds(tree->CurrentLength());
    // Only the first valley piece is shown, because Framing handles that one alone. The scale of 1
    // undoes the kBesideCar that the third plot gave the bear.
    Hide(tree, runBg);  Show(bgATrans, dvrBSkele);  Put(bear, 3000, -1050, 1);
        WholeStage();  Framing(bgATrans, 4096, 0, -4096, 0, 1);
        // Keeps the left edge of the widest tree on the canvas. At a width of 1440 the second term
        // is -180, and -180 - 540 = -720 is just the edge. From 1680 upwards -300 applies.
        Put(dvrBSkele, std::max(-300.f, (kTreeWidth - CanvasSize().x) / 2), -1168, 0.8f);
        Plays(dvrBSkele, "luo").Then("idle");
        VoiceOf("effect", "draw2_effect_mvp06");                                  co_await Seconds(1.133);
    Show(bear);  Plays(bear, "run_4", Looping);  GlideX(bear, 500, 3).SetEase(Steadily);
                                                                                  co_await Seconds(2.5);
    // Made transparent before it is shown, so that the black does not flash up. The figures are
    // swapped after 0.4 seconds, when the fade is complete.
    TweenAlpha(blackShadowTrans, 0, 0);  Show(blackShadowTrans);
        TweenAlpha(blackShadowTrans, 1, 0.4f);                                    co_await Seconds(0.4);
    // Fits the crash to narrow canvases: a width of 1080 gives 1080 / 1430, about 0.755, and from
    // 1573 upwards the size stays at 1.1. The shift of 110 to the right makes up for a middle that
    // lies 110 to the left.
    Hide(bear);  Put(dvrBSkele, -kMiddleOfCrash, -1050, std::min(1.1f, CanvasSize().x / kCrashWidth));
        Plays(dvrBSkele, "zhuang");
        Framing(bgATrans, 4096, 330, -4096, 330, 1.4f);                           co_await Seconds(0.2);
    TweenAlpha(blackShadowTrans, 0, 1);  Plays(dvrBSkele, "zhuang");              co_await Seconds(1.2);
    Hide(blackShadowTrans);                                                       co_await Seconds(0.6);
    VoiceOf("effect", "draw2_effect_varkbomp");                                   co_await Seconds(0.9);
    // From here OnFrame enlarges the valley frame by frame, through 0.601 and 5.332 seconds, until
    // the flag is cleared.
    isBgAEnlarge = true;  VoiceOf("effect", "draw2_effect_mvp08");                co_await Seconds(0.601);
    VoiceOf("effect", "draw2_effect_mvp09");                                      co_await Seconds(5.332);
    // The flag has to be cleared before Framing resets the valley to scale 1, or OnFrame would go
    // on enlarging it.
    PauseMusic();  isBgAEnlarge = false;  Hide(dvrBSkele);
        CloseUp(0, 500, 1.5f);  Framing(bgATrans, 4096, 0, -4096, 0, 1);
        Music("draw2_bgm_end");  Show(bzkCSkele);  PutHero(0);  Mascot(IPView::Happy);
                                                                                  co_await Voice("draw2_mvp_lumo03");
    Mascot(IPView::HappyIdle, Looping);                                           co_await Seconds(5);
    ShowResult({0, -450, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
