/*
 * Registers and plays the story of the flying machine, in rows with the stage's actions on the
 * left and the waits on the right. Scenery and figures load one after another, then
 * LoadSkeleFinish hides and places them. PlayStartPlot1 speaks the opening and asks for the
 * teaching; PlayStartPlot2 follows the photo, with Flight as its middle and the crash into the
 * tree as its end. OnFrame slides the sky's pieces, while the routines switch that motion on and
 * off and set its speed.
 */
#include "games/drawrenk/chained/aerocraft_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kAerocraft = stories.Add({
    .chapter = 2,
    .level = 0,
    .scene = "AerocraftRENKGame",
    .drawPage = "17",
    .storyTitle = "飞行器大作战",
    .pages = {{GameType::Aerocraft_1, {{"aerocraft/draw2_fly_os02"}, kWatch}, Turn::Flying}},
    .voiceFolder = "aerocraft",
    .music = "draw2_bgm_flute",
});

// The nest's place while bg4 stands at x -1500. In the close-up before the crash bg4 is at -1655,
// and the nest goes the same 155 to the left, to -270 - 155 = -425.
constexpr float kNestX = -270, kNestY = 150;

} // namespace

COMPONENT(AerocraftView);

AerocraftView::AerocraftView() : ChainedView(kAerocraft) {}

Routine AerocraftView::OnLoadSkeleton()
{
    const Ref<Object> bgA = co_await LoadScenery("aerocraft_bg_a", "bgA");
    const Ref<Object> bgB = co_await LoadScenery("aerocraft_bg_b", "bgB", 1);
    bg1 = Layer(bgA, "bg1"), bg2 = Layer(bgA, "bg2"), bg3 = Layer(bgA, "bg3");
    bg4 = Layer(bgB, "bg4"), bg5 = Layer(bgB, "bg5");
    // The tree is a layer inside bg4, so it comes and goes with it and can still shake by itself.
    tree = Layer(bg4, "Tree"), nest = Figure(bgB, "nest");
    dvrSSSkele = co_await LoadFigure("aerocraft_dvr_ss", skele_parent);
    dvrBSkele = co_await LoadFigure("aerocraft_dvr_b", skele_parent);
    dvrCSkele = co_await LoadFigure("aerocraft_dvr_c", skele_parent);
    dvrTxSkele = co_await LoadFigure("aerocraft_dvr_tx", skele_parent);
}

void AerocraftView::LoadSkeleFinish()
{
    // Four pieces of bg3 and then four of bg5 share one list, so one switch and one speed govern
    // both layers.
    for (const Ref<Object>& layer : {bg3, bg5})
        for (const char* piece : {"piece0", "piece1", "piece2", "piece3"})
            sky.bgs.push_back(Layer(layer, piece));
    Hide(bg2, bg3, bg4, bg5, dvrBSkele, dvrCSkele, dvrTxSkele);
    Put(dvrSSSkele, 0, 137, 2);
    Put(dvrBSkele, 0, 256, 1.5f);
    Put(dvrTxSkele, -400, 150, 1);
    // Moved out of the scenery to the other figures, so that the places given to Put are in the
    // same space as theirs.
    nest->object().SetParent(skele_parent, Keep::Local);
    skele = {{dvrSSSkele, dvrBSkele, dvrCSkele}};
}

void AerocraftView::OnFrame()
{
    ChainedView::OnFrame();
    sky.BGMove();
}

// clang-format off
Routine AerocraftView::PlayStartPlot1()
{
    Plays(dvrSSSkele, "idle", Looping);                                           co_await Voice("draw2_fly_os01");
    Plays(dvrSSSkele, "speak_1");                                                 co_await Voice("draw2_fly_vark01");
    Plays(dvrSSSkele, "speak_2");                                                 co_await Voice("draw2_fly_vark02");
    // Loops, unlike the speaking clips, because the drawing may take the child any length of time.
    Plays(dvrSSSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine AerocraftView::PlayStartPlot2()
{
    Plays(dvrSSSkele, "speak_3");                                                 co_await Voice("draw2_fly_vark03");
    Plays(dvrSSSkele, "doing");                                                   co_await Seconds(1.6);
    MinorEffect("draw2_effect_fly01");                                            co_await Seconds(0.933);
    Star();  Grow(dvrSSSkele, 2.7f, 0.5f);                                        co_await Voice("draw2_fly_vark04");
                                                                                  co_await Seconds(1);
    // The sets are swapped 0.75 seconds in, half of the 1.5 given to TransCamera.
    TransCamera(1.5f);                                                            co_await Seconds(0.75);
    Hide(dvrSSSkele, bg1);  Show(dvrBSkele, bg2);  Plays(dvrBSkele, "idle");      co_await Seconds(2);
    // Not awaited: the effect is handed over as a callback, and the routine keeps to its own 5.2
    // seconds.
    Voice("draw2_fly_vark05", {this, [] { VoiceOf("effect", "draw2_effect_fly02"); }});
        Plays(dvrBSkele, "speak2");                                               co_await Seconds(5.2);
    Hide(dvrBSkele);                                                              co_await Seconds(1);
                                                                                  co_await Flight();

    // The tree.
    sky.IsBgMove = false;  Hide(dvrCSkele, bg5);  KillTweens(bg3);  KillTweens(bg5);
        // These places hold because Flight's endless glides were killed in the row above; a live
        // one would go on moving the layers. bg3 also returns from scale 2 to 1.
        Put(bg3, 0, 0, 1);  Put(bg5, 0, 0);  Put(bg4, -1655, 440);  Show(bg4);
        Show(nest);  Put(nest, kNestX - 155, kNestY);
        CloseUpOf({-240, 20, 1040, 880}, 1);                                      co_await Seconds(1.8);
    Put(bg4, -1500, 440);  WholeStage();  Put(nest, kNestX, kNestY);
        // The machine comes in over 3000 units within 1 second. The blow falls at 0.8, and the
        // wait of 0.2 after it lets the glide finish before the fall begins.
        Put(dvrCSkele, -3000, 85, 0.5f);  Show(dvrCSkele);  Plays(dvrCSkele, "crash");
        GlideX(dvrCSkele, 0, 1);                                                  co_await Seconds(0.8);
    Send(CMD_SHAKE_SCREEN);  MinorEffect("draw2_effect_mvp06");  StopMusic();
        // Six passes of 0.06 seconds, 0.36 in all. The even number brings the tree back to its
        // place; an odd one would leave it 30 to the right.
        Plays(nest, "hit");  GlideX(tree, tree->LocalPosition().x + 30, 0.06f).SetLoops(6, Loop::BackAndForth);
                                                                                  co_await Seconds(0.2);
    GlideY(dvrCSkele, -600, 0.5f);                                                co_await Seconds(1.3);
    Hide(dvrCSkele, nest);  Show(dvrTxSkele, dvrBSkele);  Plays(dvrTxSkele, "speak");
        Put(dvrBSkele, -190, -150, 1.05f);  Plays(dvrBSkele, "stranded", Looping);
        CloseUpOf({-60, -180, 1160, 1640}, 3);
                                                                                  co_await Voice("draw2_fly_vark09");
    Plays(dvrTxSkele, "idle", Looping);                                           co_await Seconds(3);
    // The close-up is still in force, so the place on the stage is converted to where it is seen
    // now.
    ShowResult(SeenIn(bgTrans, {-250, 95, 0})); // His face.
}

Routine AerocraftView::Flight()
{
    Hide(bg2);  Put(dvrCSkele, -200, 85, 1);  Show(dvrCSkele, bg3);  sky.IsBgMove = true;
        // Endless, so whoever places these layers next must kill the glides first. bg5 swings
        // along while hidden and is shown only 15.2 seconds later (3.6 + 6 + 5 + 0.6).
        for (const Ref<Object>& layer : {bg3, bg5})
            Scale(layer, 2), GlideY(layer, 1931, 3).SetLoops(kEndless, Loop::BackAndForth);
        Music("draw2_bgm_ease");  Plays(dvrCSkele, "fliying");
        MinorEffect("draw2_effect_fly03", Looping);                               co_await Seconds(3.6);
    Voice("draw2_fly_vark06");                                                    co_await Seconds(6);
    // A dip of 200, to y -115, while the sky shrinks from 2 to 1.5. The next row takes both back.
    Grow(bg3, 1.5f, 2);  GlideY(dvrCSkele, 85 - 200, 3);                          co_await Seconds(5);
    Grow(bg3, 2, 2);  GlideY(dvrCSkele, 85, 3);                                   co_await Seconds(0.6);
    // The speed climbs through 1400, 1600 and 2000 to 2250 within 2 seconds, and the clip changes
    // only at the top speed.
    Show(bg5);  sky.bgSpeed = 1400;  MinorEffect("draw2_effect_fly04", Looping);  co_await Seconds(0.8);
    sky.bgSpeed = 1600;                                                           co_await Seconds(0.8);
    sky.bgSpeed = 2000;                                                           co_await Seconds(0.4);
    sky.bgSpeed = 2250;  Plays(dvrCSkele, "fliying2");                            co_await Seconds(0.8);
    Voice("draw2_fly_vark07");                                                    co_await Seconds(3.6);
                                                                                  // Awaited, so the crash in PlayStartPlot2 cannot cut
                                                                                  // this voice off.
                                                                                  co_await Voice("draw2_fly_vark08");
}
// clang-format on

} // namespace Zelto::DrawRENK
