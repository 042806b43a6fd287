/*
 * Plays an animated story in four acts with three drawing pages. Loading fetches the scenery and
 * the puppets one after another; the finishing step then hides the figures that enter later and
 * hands the sky its moving layers. Each act is a coroutine that poses puppets, starts sounds and
 * waits for seconds or for a voice. The first act ends with the tips video, the next two turn the
 * page, and the last shows the result. Positions, time scales and the frozen fall carry over
 * between acts, so they depend on their order.
 */
#include "games/drawrenk/chained/pick_star_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kPickStar = stories.Add({
    .chapter = 2,
    .level = 2,
    .scene = "PickStarRENKGame",
    .drawPage = "20",
    .storyTitle = "勇敢的摘星之绒球",
    .pages =
        {{GameType::PickStar_1,
          {{"pickstar/draw2_21_os04_1", "pickstar/draw2_21_os04_2", "pickstar/draw2_21_os04_3"}, kFaceGrows, kWatch}},
         {GameType::PickStar_2, {{"pickstar/draw2_21_os05"}, kWatch}},
         {GameType::PickStar_3, {{"pickstar/draw2_21_os06"}, kWatch}}},
    .voiceFolder = "pickstar",
    .music = "draw2_bgm_sleep01",
});

} // namespace

COMPONENT(PickStarView);

PickStarView::PickStarView() : ChainedView(kPickStar) {}

// Each load is awaited before the next begins. LoadSkeleFinish uses bg and the puppets straight
// away, so it has to run after the last one.
Routine PickStarView::OnLoadSkeleton()
{
    bg = co_await LoadScenery("pickstar_bg");
    hxSkele = co_await LoadFigure("pickstar_hx", skele_parent);
    bzkSSSkele = co_await LoadFigure("pickstar_bzk_ss", skele_parent);
    bzkZSkele = co_await LoadFigure("pickstar_bzk_z", skele_parent);
    yan = co_await LoadFigure("pickstar_yan", skele_parent);
}

void PickStarView::LoadSkeleFinish()
{
    sky.bgs = {Layer(bg, "star1"), Layer(bg, "star2"), Layer(bg, "star3"), Layer(bg, "cloud")};
    Hide(bzkSSSkele, bzkZSkele, yan);
    // One group for each page, in page order; pages two and three belong to the same puppet.
    skele = {{hxSkele}, {bzkZSkele}, {bzkZSkele}};
}

void PickStarView::OnFrame()
{
    ChainedView::OnFrame();
    sky.BGMove();
}

void PickStarView::StarVisible(bool isVisible) const
{
    // The moving layers, cloud included, and the still "Stars" layer are switched as opposites, so
    // one sky shows at a time.
    for (const Ref<Object>& layer : sky.bgs)
        layer->SetActive(isVisible);
    Layer(bg, "Stars")->SetActive(!isVisible);
}

void PickStarView::FallFast(bool isFast)
{
    // Trails are switched on the star layers alone; the cloud just takes on the speed, 1000 or
    // 150.
    sky.bgSpeed = isFast ? 1000 : 150;
    for (const Name star : {"star1", "star2", "star3"})
        Layer(bg, star)->Find("Trails")->SetActive(isFast);
}

void PickStarView::PauseRunScene()
{
    bzkSSSkele->timeScale = bzkZSkele->timeScale = 0;
    StopMinorEffect();
    sky.IsBgMove = false;
}

void PickStarView::ResumRunScene() const
{
    // Undoes only the time scales of PauseRunScene. The sky stays still until the caller sets
    // IsBgMove, as PlayStartPlot4 does.
    bzkSSSkele->timeScale = bzkZSkele->timeScale = 1;
}

// clang-format off
Routine PickStarView::PlayStartPlot1()
{
    // What stands before a co_await starts in the same moment, and the right-hand column holds the
    // wait until the next row. The slow 0.3 stays on hxSkele through the second act, until
    // PlayStartPlot3 sets it to 1.
    Put(bg, 0, -1330, 2);  hxSkele->timeScale = 0.3f;  Plays(hxSkele, "flying_1").Then("flying_3");
        Effect("draw2_effect_comet07");                                                   co_await Voice("draw2_21_lumo01");
                                                                                          co_await Voice("draw2_21_os01");
    PlayTipsVedio();
}

Routine PickStarView::PlayStartPlot2()
{
    Plays(hxSkele, "flying_2");  Effect("draw2_effect_comet07");                          co_await Seconds(3);
    Put(bzkSSSkele, 0, -3000, 1);  Show(bzkSSSkele);  Plays(bzkSSSkele, "speak1").Then("1idle");
        // The line is started without waiting for its end, so that the picture can cut to the
        // distant view after 2 seconds; awaiting wish then takes up whatever is left of it.
        const Speaking wish = Voice("draw2_21_lumo02");                                   co_await Seconds(2);
    Put(hxSkele, -70, 850, 0.45f);  Plays(hxSkele, "afar", Looping);
        Put(bg, 2010, 1070, 2.7f);  Put(bzkSSSkele, 0, -792);                             co_await wish;
                                                                                          co_await Seconds(0.5);
                                                                                          co_await Voice("draw2_21_lumo03");
                                                                                          co_await Voice("draw2_21_os03");
    TurnPage();
}

Routine PickStarView::PlayStartPlot3()
{
    Hide(hxSkele, bzkSSSkele);  Put(bg, 550, 1060, 2.7f);  Put(bzkZSkele, 0, -1100);
        Plays(bzkZSkele, "in_2");  MinorEffect("draw2_effect_comet05");  Show(bzkZSkele); co_await Seconds(3);
    Plays(bzkZSkele, "speak2");                                                           co_await Voice("draw2_21_lumo04");
    Effect("draw2_effect_comet01");  Voice("draw2_21_lumo07");  Plays(bzkZSkele, "jump"); co_await Seconds(1);
    // Bounces runs beside this wait and takes 0.2 + 1.1 + 0.8 + 1.2 + 0.3 = 3.6 seconds, so its
    // last sound falls about 0.57 seconds before the cut. Change the gaps and this wait together.
    Plays(bzkZSkele, "jump_ing");  Start(Bounces());                                      co_await Seconds(4.167);
    Put(bg, 0, 0, 1);  Put(hxSkele, 0, 1200, 0.05f);  Plays(hxSkele, "flying_2");  Show(hxSkele);
        Effect("draw2_effect_comet07");
        Put(bzkZSkele, 0, -650, 0.3f);  Plays(bzkZSkele, "fly");
        GlideY(bzkZSkele, 450, 1.7f);                                                     co_await Seconds(1.7);
    StopMusic();  Put(bg, 1100, -4750, 5);
        Put(hxSkele, 490, 700, 1);  hxSkele->timeScale = 1;  Plays(hxSkele, "flying_2");
        Put(bzkZSkele, 0, -1100, 1);  GlideY(bzkZSkele, -600, 1.3f);                      co_await Seconds(1.3);
    Effect("draw2_effect_comet08");                                                       co_await Seconds(2);
    GlideY(bzkZSkele, -2280, 1.5f).SetEase(Steadily);
        Effect("draw2_effect_comet04");  Voice("draw2_19_lumo02");                        co_await Seconds(1.5);
    Hide(hxSkele);  Music("draw2_bgm_chase01");  sky.IsBgMove = true;  StarVisible(true);
        Plays(bzkZSkele, "fly_idle", Looping);  Put(bzkZSkele, 0, -560);
        Put(bg, -5000, 150);                                                              co_await Voice("draw2_21_os02");
    // Freezes the fall before the page turns; PlayStartPlot4 picks it up again from here.
    PauseRunScene();  TurnPage();
}

Routine PickStarView::Bounces()
{
    for (const double gap : {0.2, 1.1, 0.8, 1.2}) {                                       co_await Seconds(gap);
        MinorEffect("draw2_effect_comet05");
    }                                                                                     co_await Seconds(0.3);
    Effect("draw2_effect_comet02");
}

Routine PickStarView::PlayStartPlot4()
{
    // PauseRunScene left bzkZSkele at time scale 0, so "in" would stand still without
    // ResumRunScene.
    ResumRunScene();  sky.IsBgMove = true;  FallFast(false);  Plays(bzkZSkele, "in");     co_await Seconds(1.167);
    // Floating runs beside this wait. It pauses 2.167 seconds after its first voice, so that voice
    // has 7.333 of the 9.5 seconds if the second is to start before "fly_2".
    Plays(bzkZSkele, "fly_1");  Start(Floating());                                        co_await Seconds(9.5);
    MinorEffect("draw2_effect_comet03");  Plays(bzkZSkele, "fly_2");
        // Two sounds timed from the start of "fly_2", at 1.34 and 3.14 seconds; both fall within
        // the wait of 5.333 seconds, which goes on meanwhile.
        for (const float peck : {1.34f, 3.14f})
            WaitMoment(peck, [] { VoiceOf("effect", "draw2_effect_comet06"); });
                                                                                          co_await Seconds(5.333);
    FallFast(true);  MinorEffect("draw2_effect_comet03", Looping);  Plays(bzkZSkele, "fly_3", Looping);
        Voice("draw2_21_lumo05");                                                         co_await Seconds(1.5);
    Plays(bzkZSkele, "fly_4");  Effect("draw2_effect_comet09");  Voice("draw2_21_lumo05");co_await Seconds(4);
    StopMusic();  StopMinorEffect();  Voice("draw2_19_lumo04");                           co_await Seconds(2.667);
    Effect("draw2_effect_comet04");  GlideY(bzkZSkele, -2900, 1).SetEase(Ease::InQuad);   co_await Seconds(1.033);
    // Back to the still sky. PlayStartPlot3 left bg at (-5000, 150), so it has to be brought back
    // to the middle here.
    sky.IsBgMove = false;  StarVisible(false);  Put(bg, 0, 0, 1);
        Put(hxSkele, 0, 700, 0.3f);  Plays(hxSkele, "flying_2");  Show(hxSkele);
        Put(bzkZSkele, 0, -100, 0.5f);  GlideY(bzkZSkele, -1300, 0.3f).SetEase(Steadily);
        Plays(bzkZSkele, "fly_5", Looping);                                               co_await Seconds(0.3);
    Effect("draw2_effect_mvp06");  Hide(bzkZSkele);  Plays(yan, "yan");  Show(yan);       co_await Seconds(2.1);
    Put(bzkZSkele, -370, -1000);  Plays(bzkZSkele, "end");  Show(bzkZSkele);
        Voice("draw2_21_lumo06");                                                         co_await Seconds(2.7);
    Plays(bzkZSkele, "end_idle", Looping);                                                co_await Seconds(3);
    ShowResult({-160, -700, 0});
}

Routine PickStarView::Floating()
{
                                                                                          co_await Voice("draw2_21_lumo08");
                                                                                          co_await Seconds(2.167);
    MinorEffect("draw2_effect_comet03");  Voice("draw2_21_lumo05");
}
// clang-format on

} // namespace Zelto::DrawRENK
