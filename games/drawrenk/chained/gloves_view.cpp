/*
 * Registers and plays the story of the boxing gloves, which has two pages to draw on.
 * PlayStartPlot1 is the opening, PlayStartPlot2 follows the first photo and ends by turning the
 * page, and PlayStartPlot3 follows the second and ends with the result. The same figures serve
 * throughout and are only shown, hidden and moved, so each change of scene has to undo what the
 * last one left behind: visibility, close-up, scale and running glides.
 */
#include "games/drawrenk/chained/gloves_view.h"

#include "engine/device/screen.h"

namespace Zelto::DrawRENK {
namespace {

constexpr Draw::DrawingWords::Shot kRing{0, -230, 1270, 1700}; ///< The hero with his gloves, and the sack.
constexpr float kFightWidth = 1500;                            ///< From the stone's blow to the boxer's heels.

const Draw::Story& kGloves = stories.Add({
    .chapter = 1,
    .level = 1,
    .scene = "GlovesRENKGame",
    .drawPage = "12",
    .storyTitle = "小白团的无敌拳套",
    .pages = {{GameType::GlovesView_1, {{"gloves/draw2_glove_os01"}, kWatch}, Turn::Upright},
              {GameType::GlovesView_2,
               {{"gloves/draw2_glove_os02_1", "gloves/draw2_glove_os02_2", "gloves/draw2_glove_os02_3"}, kWatch}}},
    .voiceFolder = "gloves",
    .music = "draw2_bgm_flute",
});

} // namespace

COMPONENT(GlovesView);

GlovesView::GlovesView() : ChainedView(kGloves) {}

Routine GlovesView::OnLoadSkeleton()
{
    // These stand in the scene already and need no wait, unlike the scenery and the four figures
    // below. skele_parent has been set by ChainedView::OnCreated.
    runYellow = Get("runBG/runYellow"), runBgPurple = Get("runBG/runBgPurple");
    runBgBlue = Get("runBG/runBgBlue"), runBgHit = Get("runBG/runBgHit");
    stone = skele_parent->Get<Puppet>("stone"), glove = skele_parent->Get<Puppet>("glove");
    dvr_tx = skele_parent->Get<Puppet>("dvr_tx");

    const Ref<Object> bg = co_await LoadScenery("gloves_bg");
    bg1 = Layer(bg, "bg1"), bg2 = Layer(bg, "bg2"), bg3 = Layer(bg, "bg3");
    bzkZSkele = co_await LoadFigure("gloves_bzk_z", skele_parent);
    bzkCSkele = co_await LoadFigure("gloves_bzk_c", skele_parent);
    dvrZSkele = co_await LoadFigure("gloves_dvr_z", skele_parent);
    dvrCSkele = co_await LoadFigure("gloves_dvr_c", skele_parent);
}

void GlovesView::LoadSkeleFinish()
{
    qt = Figure(bzkZSkele, "qt");
    // Each of these stones is found inside the body that handles it, so it moves along with the
    // body, but it is shown and played separately.
    stone_bzk = Figure(bzkCSkele, "stone_bzk"), stone_dvr = Figure(dvrCSkele, "stone_dvr");
    // Each call puts its figure first among its siblings, so the order ends reversed: dvrZSkele,
    // dvrCSkele, bzkZSkele, bzkCSkele, and only then the scene's own stone and glove.
    for (const Ref<Puppet>& figure : {bzkCSkele, bzkZSkele, dvrCSkele, dvrZSkele})
        figure->object().MakeFirst();
    Hide(bg2, bg3, qt, stone_bzk, stone_dvr, dvrZSkele, dvrCSkele, bzkCSkele);
    Put(bzkZSkele, 0, 235, 2);
    Plays(bzkZSkele, "idle_1", Looping);
    boxer.puppets = {bzkZSkele, qt};
    // One list for each page: the first drawing dresses three figures, the second four.
    skele = {{qt, bzkCSkele, glove}, {dvrZSkele, stone_dvr, stone, stone_bzk}};
}

void GlovesView::OnFrame()
{
    ChainedView::OnFrame();
    // The flag is raised and cleared in the same rows of PlayStartPlot2 that show and hide
    // runYellow.
    if (isScreenRotate)
        Spin(runYellow);
}

// clang-format off
Routine GlovesView::PlayStartPlot1()
{
                                                                                  co_await Seconds(1);
    Plays(bzkZSkele, "speak_1");                                                  co_await Seconds(0.05);
                                                                                  // The clip speak_1 is started once and runs under
                                                                                  // all three voices, which follow one another.
                                                                                  co_await Voice("draw2_glove_lumo01");
                                                                                  co_await Voice("draw2_glove_lumo02");
                                                                                  co_await Voice("draw2_glove_lumo03");
    Plays(bzkZSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine GlovesView::PlayStartPlot2()
{
    Show(qt);  CloseUpOf(kRing, 0.5f);  boxer.Act("speak_2");                     co_await Seconds(0.1);
    MinorEffect("draw2_effect_fly01");                                            co_await Seconds(1.4);
                                                                                  co_await Voice("draw2_glove_lumo04");
                                                                                  co_await Seconds(1);
    // A close-up stays until WholeStage lifts it, so it is dropped before each set that fills the
    // stage, and asked for again on the return to the boxer.
    Hide(bg1, bzkZSkele, qt);  WholeStage();  Show(runYellow, glove);  isScreenRotate = true;
        Plays(glove, "bs");  Star();                                              co_await Seconds(5);
    Show(bg1, bzkZSkele, qt);  CloseUpOf(kRing);  Hide(runYellow, glove);  isScreenRotate = false;
        // The waits add up along the clip speak_3: the effect at 1.44 seconds, the voice at 1.9,
        // the transition at 4.546 and the cut 0.75 later.
        boxer.Act("speak_3");                                                     co_await Seconds(1.44);
    Effect("draw2_effect_glove05");                                               co_await Seconds(0.46);
    Voice("draw2_glove_lumo05");                                                  co_await Seconds(2.646);
    TransCamera(1.5f);                                                            co_await Seconds(0.75);
    Hide(bg1, bzkZSkele, qt);  WholeStage();  Show(bg2, dvrZSkele);  Music("draw2_bgm_fruit01");
        Put(dvrZSkele, 0, -830, 1.5f);  Plays(dvrZSkele, "speak_1");              co_await Voice("draw2_glove_vark01");
    Hide(bg2, dvrZSkele);  Show(bg3, bzkZSkele, qt);  CloseUpOf({-30, -560, 1280, 1500});
        // This place and scale have to last: the final scene of PlayStartPlot3 shows bzkZSkele
        // again without another Put.
        Put(bzkZSkele, 0, 150, 1.2f);  boxer.Act("speak_4");                      co_await Voice("draw2_glove_lumo06");
    Hide(bg3, bzkZSkele, qt);  WholeStage();  Show(bg2, dvrZSkele);  Plays(dvrZSkele, "speak_2");
                                                                                  co_await Voice("draw2_glove_vark02");
    // bg2 and dvrZSkele stay up during the second drawing, and PlayStartPlot3 begins with them as
    // they stand.
    Plays(dvrZSkele, "idle_1", Looping);  StopMinorEffect();  TurnPage();
}

Routine GlovesView::PlayStartPlot3()
{
    Plays(dvrZSkele, "speak_3");  KitEffect("effcet_foodshow");  Star();          co_await Seconds(2.3);
                                                                                  co_await Voice("draw2_glove_vark03");
    Plays(dvrZSkele, "speak_4");  Voice("draw2_glove_vark04");                    co_await Seconds(3.456);
    Hide(bg2, bzkZSkele, dvrZSkele);  Show(runBgBlue, dvrCSkele, stone_dvr);
        Put(dvrCSkele, -450, -615, 1.5f);  Plays(dvrCSkele, "throw");  Plays(stone_dvr, "throw");
        // WaitMoment runs beside the awaited voice, so the effect comes at 1.2 seconds without
        // holding up the row.
        WaitMoment(1.2f, [] { Effect("draw2_effect_glove01"); });                 co_await Voice("draw2_glove_vark05");
    Hide(runBgBlue, dvrCSkele, stone_dvr);  Show(runBgPurple, stone);
        Plays(stone, "fly", Looping);  MinorEffect("draw2_effect_glove06");       co_await Seconds(3);
    Hide(runBgPurple, stone);  Show(runBgHit, bzkCSkele, stone_bzk);
        // On a canvas 1500 or more wide the share is 1. At 1200 it is 0.8, and all figures under
        // skele_parent shrink together.
        const float share = std::min(1.f, CanvasSize().x / kFightWidth);  Scale(skele_parent, share);
        const Ref<Object> mark = runBgHit->Child(0);
        // The mark belongs to runBgHit and is not scaled with the figures, so it takes the share
        // itself: at 0.8 it grows to 0.8 and glides to x -332.
        Put(mark, 0, 0, 0.2f);  Grow(mark, share, 0.5f);  GlideX(mark, -415 * share, 0.5f);
        Put(bzkCSkele, 715, -615, 1.5f);  Plays(bzkCSkele, "hit_1");  Plays(stone_bzk, "hit_1");
        WaitMoment(0.2f, [] { Effect("draw2_effect_glove03"); });                 co_await Voice("draw2_glove_lumo07");
    Hide(runBgHit, stone_bzk);  Show(runBgBlue, dvrCSkele);  Put(dvrCSkele, 0, -615, 1.5f);
        Plays(dvrCSkele, "hit");  Plays(bzkCSkele, "hit_2");                      co_await Seconds(0.3);
    // The voice is started here and awaited only below, so the flight and the cut to dvr_tx happen
    // while it speaks.
    Effect("draw2_effect_glove04");  const Speaking wail = Voice("draw2_glove_vark06");
                                                                                  co_await Seconds(0.7);
    // Both go 3600 to the right and 1000 down in 4 seconds (0 to 3600, 715 to 4315), so they keep
    // their distance of 715 as they fly off.
    Glide(dvrCSkele, 3600, -1615, 4);  Glide(bzkCSkele, 4315, -1615, 4);          co_await Seconds(1.5);
    runBgBlue->Get<StatePlayer>()->SetEnabled(false);
        Show(dvr_tx);  Plays(dvr_tx, "speak");                                    co_await wail;
    // The scale of 1 takes back the share for narrow screens.
    Hide(dvr_tx, dvrCSkele, bzkCSkele);  Show(bg3, bzkZSkele, qt);  boxer.Act("end");  Scale(skele_parent, 1);
        // The glide of 4 seconds may still be running when the voice ends, and would carry the
        // figure off again after the Put.
        KillTweens(Prop(dvrCSkele));  Put(dvrCSkele, -40, 400, 1);  Show(dvrCSkele);
        Plays(dvrCSkele, "landed", Looping);
        // VoiceOf names the folder, because this line lies outside the story's own "gloves".
        co_await VoiceOf("secretweapon", "draw2_honey_lumo08");
    ShowResult({0, -550, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
