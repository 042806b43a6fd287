/*
 * Plays an animated story in two acts around a single drawing page. Loading keeps the six layers
 * of the scenery rather than the scenery itself; the finishing step then looks up two puppets
 * nested in others, hides what enters later and sets the opening pose. The first act leads to the
 * tips video, and the second runs through all the backdrops, hiding one shot and showing the next
 * at each cut. The nested puppets change parents on the way, so the later steps rely on the
 * earlier ones.
 */
#include "games/drawrenk/chained/stilts_view.h"

namespace Zelto::DrawRENK {
namespace {

constexpr int kHeightTrack = 1; ///< Holds how far the stilts have grown, whatever he does up there.

const Draw::Story& kStilts = stories.Add({
    .chapter = 1,
    .level = 3,
    .scene = "StiltsRENKGame",
    .drawPage = "16",
    .storyTitle = "黑爪熊的伸缩高跷",
    .pages = {{GameType::Stilts_1, {{"stilts/draw2_stilts_os01"}, kWatch}, Turn::Upright}},
    .voiceFolder = "stilts",
    .music = "draw2_bgm_flute",
});

} // namespace

COMPONENT(StiltsView);

StiltsView::StiltsView() : ChainedView(kStilts) {}

Routine StiltsView::OnLoadSkeleton()
{
    runStar = Get("runBG/runStar");
    xx = skele_parent->Get<Puppet>("xx"), gqqq = skele_parent->Get<Puppet>("gqqq");

    const Ref<Object> bg = co_await LoadScenery("stilts_bg");
    bg1 = Layer(bg, "bg1"), bg2 = Layer(bg, "bg2"), bg3 = Layer(bg, "bg3");
    bg4 = Layer(bg, "bg4"), bg5 = Layer(bg, "bg5"), bg6 = Layer(bg, "bg6");
    dvrZSkele = co_await LoadFigure("stilts_dvr_z", skele_parent);
    dvrCSkele = co_await LoadFigure("stilts_dvr_c", skele_parent);
}

void StiltsView::LoadSkeleFinish()
{
    // At first gq lies beneath bg3 and gq_hc beneath dvrCSkele, so neither can be seen while its
    // parent is hidden. gq_hc is also hidden by itself, which is why the shots that bring
    // dvrCSkele back show both.
    gq = Figure(bg3, "tx/gq"), gq_hc = Figure(dvrCSkele, "gq_hc");
    Hide(bg2, bg3, bg4, bg5, bg6, gq_hc, dvrCSkele);
    Put(dvrZSkele, 0, 270, 1.85f);
    Plays(dvrZSkele, "idle_1", Looping);
    skele = {{dvrZSkele, gqqq, gq_hc}};
}

// clang-format off
Routine StiltsView::PlayStartPlot1()
{
    const Ref<Object> wish = Layer(dvrZSkele, "Image");                           co_await Seconds(2);
    Plays(dvrZSkele, "speak_1");  Grow(wish, 1, 0.5f);  KitEffect("effcet_foodshow");
                                                                                  co_await Seconds(0.5);
    Voice("draw2_stilts_vark01");                                                 co_await Seconds(3.291);
    // The image is hidden only when it has shrunk to 0. The lambda holds its own copy of wish, so
    // it does not depend on the routine's local.
    Grow(wish, 0, 0.5f).OnComplete({this, [wish] { Hide(wish); }});               co_await Seconds(1.669);
    MinorEffect("draw2_effect_mvp05");  Voice("draw2_stilts_vark02");             co_await Seconds(5.94);
                                                                                  co_await Voice("draw2_stilts_vark03");
    Plays(dvrZSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine StiltsView::PlayStartPlot2()
{
    Plays(dvrZSkele, "speak_2");                                                  co_await Voice("draw2_stilts_vark04");
    Plays(dvrZSkele, "doing");                                                    co_await Seconds(0.5);
    MinorEffect("draw2_effect_fly01");                                            co_await Seconds(1.5);
    Voice("draw2_stilts_vark05");                                                 co_await Seconds(1);
    Star();                                                                       co_await Seconds(1.333);
    Put(bg1, 1780, -450, 3);  Put(dvrZSkele, 0, 0, 1);  Plays(dvrZSkele, "idle_3");
                                                                                  co_await Seconds(2);
    Plays(dvrZSkele, "speak_3");  Effect("draw2_effect_stilts01");                co_await Seconds(2);
    Effect("draw2_effect_stilts01");                                              co_await Seconds(0.8);
    Voice("draw2_stilts_vark06");                                                 co_await Seconds(4.2);
    // A track of its own lets "grown" run over "idle_3" instead of replacing it.
    Plays(dvrZSkele, "idle_3");  dvrZSkele->Play("grown", Once, kHeightTrack);    co_await Seconds(2);
    // The wait is half of 1.5 seconds, so the backdrops are swapped in the middle of the
    // transition. The growth track is cleared there, or its last pose would still lie over
    // "speak_4".
    TransCamera(1.5f);                                                            co_await Seconds(0.75);
    Hide(bg1);  Show(bg2);  dvrZSkele->Clear(kHeightTrack);
        Plays(dvrZSkele, "speak_4");                                              co_await Seconds(1.3);
    Voice("draw2_stilts_vark07");                                                 co_await Seconds(2.7);
    Effect("draw2_effect_stilts01");                                              co_await Seconds(2.567);

    // On his way.
    Hide(bg2, dvrZSkele);  Show(bg3, gqqq);  Effect("draw2_effect_stilts06");
        // gq stands inside tx, so it grows from half size to full size with it; the growth, the
        // glide and the wait all take 3.5 seconds.
        Scale(Layer(bg3, "tx"), 0.5f);  Grow(Layer(bg3, "tx"), 1, 3.5f);
        GlideY(Layer(bg3, "tx/bg2_3"), 452, 3.5f);  Plays(gq, "walk_1", Looping);
        Put(gqqq, 640, 1080);  Plays(gqqq, "walk_1", Looping);                    co_await Seconds(3.5);
    gqqq->object().MakeFirst();  Hide(bg3, gqqq);  Show(bg4, dvrCSkele, gq_hc);
        // He comes in from -2000 to -120 in 0.79 seconds, then walks on the spot while bg4 slides
        // for 1.71.
        Put(dvrCSkele, -2000, 88, 1);  GlideX(dvrCSkele, -120, 0.79f).SetEase(Steadily);
        Plays(dvrCSkele, "walk2", Looping);  Plays(gq_hc, "walk2", Looping);
        MinorEffect("draw2_effect_stilts02", Looping);                            co_await Seconds(0.79);
    GlideX(bg4, 0, 1.71f).SetEase(Steadily);                                      co_await Seconds(1.71);
    Hide(bg4);  Show(runStar, xx);  Plays(xx, "xx", Looping);  Voice("draw2_stilts_vark08");
        // In, across and out: 1880 units in 0.7 seconds, a mere 100 in 1.6, then 2020 in 0.7.
        Put(dvrCSkele, -2000, -460, 1.8f);  GlideX(dvrCSkele, -120, 0.7f);        co_await Seconds(0.7);
    GlideX(dvrCSkele, -20, 1.6f).SetEase(Steadily);                               co_await Seconds(1.6);
    GlideX(dvrCSkele, 2000, 0.7f).SetEase(Ease::InQuad);                          co_await Seconds(0.7);

    // The snail.
    Hide(runStar, xx, dvrCSkele, gq_hc);  Show(bg5, gqqq);  MinorEffect("draw2_effect_stilts03");
        // gq has to leave bg3, which is hidden, to be seen. gqqq was made the first child earlier,
        // so doing the same here puts gq before it.
        gq->object().SetParent(skele_parent);  gq->object().MakeFirst();
        Put(gq, 490, 1200, 1.5f);  Plays(gq, "stop");
        Put(gqqq, 577, 1600);  Plays(gqqq, "stop");                               co_await Seconds(1.633);
    Hide(bg5, gq, gqqq, Layer(bg2, "Clouds/Jumper"));  Show(bg2, dvrZSkele);  Put(dvrZSkele, 0, 770, 1.5f);
        Plays(dvrZSkele, "fail");  MinorEffect("draw2_effect_stilts04_1");        co_await Seconds(3);
    // The growth takes 2 of the 3.2 seconds and then rests for 1.2. The scale goes back to 1 at
    // the cut, once bg2 is hidden.
    Grow(bgTrans, 0.52f, 2);                                                      co_await Seconds(3.2);
    StopMinorEffect();  Hide(bg2, dvrZSkele);  Scale(bgTrans, 1);  Put(bg4, 4300, 0);
        Show(bg4, dvrCSkele, gq_hc);  Put(dvrCSkele, 0, -300, 1);
        Plays(dvrCSkele, "fail_2");  Plays(gq_hc, "fail_2");
        Voice("draw2_stilts_vark09");                                             co_await Seconds(1.73);
    Hide(dvrCSkele, bg4);  Show(dvrZSkele, bg6);  Plays(dvrZSkele, "fly");
        // dvrCSkele has just been hidden, so gq_hc moves to bg6 to stay in sight; it is still
        // switched on from the last shot.
        gq_hc->object().SetParent(bg6);  Put(gq_hc, 430, 270, 0.58f);  Plays(gq_hc, "lean");
        Effect("draw2_effect_stilts05");                                          co_await Seconds(0.873);
    Voice("draw2_stilts_vark10");                                                 co_await Seconds(2);
    ShowResult({0, 0, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
