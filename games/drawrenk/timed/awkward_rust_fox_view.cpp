/*
 * Runs a one-page story as a timed script of cuts, animations, voices and sounds. The two loading
 * steps gather layers and puppets and leave the opening picture standing. PlayStartPlot1 acts up
 * to RequestTeaching; TakePhotoComplete goes on with ShowingOff and NoBrakes, one after the other,
 * and then asks for the result screen. The routines share one stage: a scene starts from whatever
 * the scene before it left shown, placed and zoomed, so a changed Show, Hide or Put has effects
 * further down.
 */
#include "games/drawrenk/timed/awkward_rust_fox_view.h"

namespace Zelto::DrawRENK {
namespace {

// The single entry in pages is why TakePhotoComplete has no need to look at PageOfStory, as the
// views with several pages do.
const Draw::Story& kAwkwardRustFox = stories.Add({
    .chapter = 3,
    .level = 0,
    .scene = "AwkwardRustFoxRENKGame",
    .drawPage = "25",
    .storyTitle = "尴尬的黑爪熊",
    .pages = {{GameType::AwkwardRustFox_1, {{"awkwardRustFox/draw2_awkward_os02"}, kWatch}, Turn::Ahead}},
    .voiceFolder = "awkwardRustFox",
    .music = "draw2_bgm_variation",
});

} // namespace

COMPONENT(AwkwardRustFoxView);

AwkwardRustFoxView::AwkwardRustFoxView() : TimedView(kAwkwardRustFox) {}

// Loads one asset at a time, as a co_await has to finish before the next load begins. zj already
// stands in the scene and is only fetched by name; the other puppets are unset until their own
// line has run.
Routine AwkwardRustFoxView::OnLoadSkeleton()
{
    const Ref<Object> villains = bgTrans->Get("dvrSkele");
    zjSkele = villains->Get<Puppet>("zj");

    co_await LoadScenery("awkwardrustfox_bg_a", "bgA");
    co_await LoadScenery("awkwardrustfox_bg_b", "bgB", 3);
    bzkSSSkele = co_await LoadFigure("awkwardrustfox_bzk_ss", bgTrans->Get("bzkSkele"));
    dvrCSkele = co_await LoadFigure("awkwardrustfox_dvr_c", villains);
    dvrSSSkele = co_await LoadFigure("awkwardrustfox_dvr_ss", villains);
    dvrZSkele = co_await LoadFigure("awkwardrustfox_dvr_z", villains);
}

// Needs OnLoadSkeleton to be through: the paths start with bgA and bgB, the names under which the
// two sceneries were loaded.
void AwkwardRustFoxView::LoadSkeleFinish()
{
    bg1Trans = Layer(bgTrans, "bgA/bg1");
    bg1_1Trans = Layer(bgTrans, "bgB/bg1_1");
    bg2Trans = Layer(bgTrans, "bgA/bg2");
    bg3Trans = Layer(bgTrans, "bgA/bg3");
    bg4Trans = Layer(bgTrans, "bgA/bg4");
    bg4_1Trans = Layer(bgTrans, "bgB/bg4_1");
    bg5Trans = Sheet(bgTrans, "bgB/bg5");
    bg6Trans = Layer(bgTrans, "bgA/bg6");
    // Looked up inside the hall, so bg2Trans has to be set first. Being part of the hall, the door
    // also travels along when NoBrakes slides bg2Trans.
    doorTrans = Layer(bg2Trans, "bg2_2/img_indoor06");
    // The bear's figures were loaded under the same parent when zj was already there; this makes
    // the stars the last among them.
    zjSkele->object().MakeLast();
    // bg1Trans, bg1_1Trans, bzkSSSkele and dvrCSkele are left out on purpose: they are the opening
    // picture, and PlayStartPlot1 plays dvrCSkele without a Show.
    Hide(bg2Trans, bg3Trans, bg4Trans, bg4_1Trans, bg5Trans, bg6Trans, dvrSSSkele, dvrZSkele);
    Put(bzkSSSkele, -407, -814, 1);
    Put(dvrCSkele, 332, -1210, 1.4f);
    // One inner list, to match the story's one page.
    skele = {{dvrZSkele, dvrCSkele}};
}

// Takes away just the one thing passed in, so a hall or dream behind it has to be hidden by the
// caller. Leaving the shot takes two calls: CloseUpEnd removes the corner and the hero but leaves
// the camera alone, and WholeStage sees to that.
void AwkwardRustFoxView::HeroCloseUp(Name animation, Thing instead)
{
    Hide(instead);
    Show(bg1Trans, bzkSSSkele);
    CloseUp(855, 666, 2.5f);
    Plays(bzkSSSkele, animation);
}

// Starts both and returns at once; the caller's next wait gives the shock its time.
void AwkwardRustFoxView::Crash() const
{
    Send(CMD_SHAKE_SCREEN);
    MinorEffect("draw2_effect_awkward05");
}

Routine AwkwardRustFoxView::TakePhotoComplete()
{
    // Awaited in turn, because NoBrakes takes over the hero's close-up that ends ShowingOff and
    // clears it in its first row.
    co_await ShowingOff();
    co_await NoBrakes();
    // On the turtle, who wears the trousers now.
    ShowResult(SeenIn(bgTrans, {60, -808, 0}));
}

// clang-format off
Routine AwkwardRustFoxView::PlayStartPlot1()
{
                                                                                              // The waits stand in the right-hand column. Cues
                                                                                              // between two waits start together, as nothing
                                                                                              // suspends the routine there, so a row's wait says
                                                                                              // how long its picture lasts. Lengthening one delays
                                                                                              // everything after it.
                                                                                              co_await Seconds(2);
    CloseUpOf({0, -450, 1200, 1700}, 3);  Voice("draw2_awkward_os01");                        co_await Seconds(5.14);
    Plays(dvrCSkele, "speak_1");  Voice("draw2_awkward_vark01");                              co_await Seconds(6);
    HeroCloseUp("speak_1", bg1_1Trans);  Voice("draw2_awkward_lumo01");                       co_await Seconds(4);
    // The hero is hidden here but his corner bg1Trans is not; CloseUpEnd removes it after the next
    // close-up.
    WholeStage();  Show(bg2Trans, dvrSSSkele);  Hide(dvrCSkele, bzkSSSkele);
        Put(dvrSSSkele, 0, -1090, 1.8f);  Plays(dvrSSSkele, "speak_1");
        Voice("draw2_awkward_vark02");                                                        co_await Seconds(4.667);
    // The voice comes in 0.344 s after the mouth starts to move, and the shot lasts 0.344 + 1.489
    // = 1.833 s in all.
    Hide(bg2Trans);  HeroCloseUp("speak_2", dvrSSSkele);                                      co_await Seconds(0.344);
    Voice("draw2_awkward_lumo02");                                                            co_await Seconds(1.489);
    WholeStage();  CloseUpEnd();  Show(bg2Trans, dvrZSkele);  Put(dvrZSkele, 0, -1090, 1.8f);
        Plays(dvrZSkele, "speak_1");  Voice("draw2_awkward_vark03");                          co_await Seconds(3.4);
    Voice("draw2_awkward_lumo03");                                                            co_await Seconds(1.8);
    Voice("draw2_awkward_lumo04");                                                            co_await Seconds(3.567);
    Hide(bg2Trans, dvrZSkele);  Show(bg3Trans, dvrSSSkele);  Put(dvrSSSkele, 0, -1500, 2.5f);
        Plays(dvrSSSkele, "speak_2");  MinorEffect("draw2_effect_awkward07");                 co_await Seconds(2.333);
    // The hall and dvrZSkele stay shown to the end of this plot. ShowingOff depends on it: it
    // places and plays the figure without showing it.
    Hide(bg3Trans, dvrSSSkele);  Show(bg2Trans, dvrZSkele);
        Plays(dvrZSkele, "speak_2").Then("idle_2");                                           co_await Seconds(1);
    Voice("draw2_awkward_vark05");                                                            co_await Seconds(4.467);
    RequestTeaching();
}

Routine AwkwardRustFoxView::ShowingOff()
{
    CloseUpOf({0, -450, 1200, 1300});  Put(dvrZSkele, -560, -1090);  Plays(dvrZSkele, "in");  co_await Seconds(1.6);
    KitEffect("effcet_foodshow");                                                             co_await Seconds(0.5);
    StarAt(330, -280);                                                                        co_await Seconds(0.7);
    MinorEffect("draw2_effect_awkward01");                                                    co_await Seconds(1.2);
    Plays(dvrZSkele, "in2");                                                                  co_await Seconds(0.3);
    Voice("draw2_awkward_vark06");                                                            co_await Seconds(2.533);
                                                                                              // The pattern for a hidden cut: FlashIn is awaited,
                                                                                              // so the figures change only once the flash is up,
                                                                                              // while FlashOut is not awaited and fades over the
                                                                                              // next cues. The new animation is called behind the
                                                                                              // flash and again 0.2 s later as it lifts, and the
                                                                                              // sound is timed from the second call.
                                                                                              co_await FlashIn(bg5Trans);
    WholeStage();  Hide(dvrZSkele);  Show(dvrCSkele);  Put(dvrCSkele, -250, -1000, 2);
        Plays(dvrCSkele, "play_1");                                                           co_await Seconds(0.2);
    FlashOut(bg5Trans);  Plays(dvrCSkele, "play_1");                                          co_await Seconds(0.2);
    Voice("draw2_awkward_vark07");                                                            co_await Seconds(2.3);
    Hide(bg2Trans, dvrCSkele);  Show(bg6Trans, dvrSSSkele);  Plays(dvrSSSkele, "speak_4");
        Voice("draw2_awkward_vark08");                                                        co_await Seconds(5.067);
    Hide(bg6Trans);  HeroCloseUp("speak_3", dvrSSSkele);  MinorEffect("draw2_effect_awkward02");
                                                                                              co_await Seconds(1.667);
    WholeStage();  CloseUpEnd();  Show(bg2Trans, dvrZSkele);  Put(dvrZSkele, -410, -1090, 1.5f);
        Plays(dvrZSkele, "speak_3");  Voice("draw2_awkward_vark09");                          co_await Seconds(2.667);
                                                                                              co_await FlashIn(bg5Trans);
    Hide(dvrZSkele);  Show(dvrCSkele);  Plays(dvrCSkele, "play_2");                           co_await Seconds(0.2);
    FlashOut(bg5Trans);  Plays(dvrCSkele, "play_2");
        // Repeat is awaited, so the short wait and the next voice follow only when the repeated
        // sound is through.
        co_await Repeat("draw2_effect_awkward03", 3, 1.6f);                                   co_await Seconds(0.128);
    Voice("draw2_awkward_vark10");                                                            co_await Seconds(3.239);
                                                                                              co_await FlashIn(bg5Trans);
    Hide(dvrCSkele);  Show(dvrZSkele);  Put(dvrZSkele, 0, -1400, 0.6f);
        Plays(dvrZSkele, "play3");                                                            co_await Seconds(0.2);
    FlashOut(bg5Trans);  Plays(dvrZSkele, "play3");  Voice("draw2_awkward_vark11_01");        co_await Seconds(1.167);
                                                                                              // The same figure is on both sides of this cut. It
                                                                                              // jumps from (0, -1400) at size 0.6 to (-632, 833)
                                                                                              // at 1.5, and the flash covers the jump.
                                                                                              co_await FlashIn(bg5Trans);
    Put(dvrZSkele, -632, 833, 1.5f);  Plays(dvrZSkele, "play4");                              co_await Seconds(0.2);
    FlashOut(bg5Trans);  Plays(dvrZSkele, "play4");  Voice("draw2_awkward_vark11_02");        co_await Seconds(1.567);
    Hide(bg2Trans);  HeroCloseUp("speak_4", dvrZSkele);                                       co_await Seconds(1.636);
    Voice("draw2_awkward_lumo05");                                                            co_await Seconds(2.064);
    Plays(bzkSSSkele, "speak_6");  Voice("draw2_awkward_vark12");                             co_await Seconds(0.5);
    Voice("draw2_awkward_lumo06");                                                            co_await Seconds(2.333);
}

Routine AwkwardRustFoxView::NoBrakes()
{
    // Clears the close-up left by ShowingOff. The bear runs on the spot at x = 0 while the hall
    // slides past him, and the wait equals the slide's 4 s, so he hits the door as it stops.
    CloseUpEnd();  Show(bg2Trans, dvrCSkele);  WholeStage();  Put(dvrCSkele, 0, -1000, 2);
        Plays(dvrCSkele, "run5", Looping);  MinorEffect("draw2_effect_awkward09", Looping);
        TweenAnchoredX(bg2Trans, 5000, 4).SetEase(Steadily);                                  co_await Seconds(4);
    // The running sound loops until stopped, so it ends before the crash and is started again for
    // the way back.
    StopMinorEffect();  Put(zjSkele, 1030, -580, 2);  Show(zjSkele);  Plays(zjSkele, "run6");
        Plays(dvrCSkele, "run6");  GlideX(doorTrans, 650, 0.5f);  Crash();                    co_await Seconds(0.733);
    Plays(dvrCSkele, "run7", Looping);  MinorEffect("draw2_effect_awkward09", Looping);
        // The hall is at 5000 from the first slide and goes to -900: 5900 units in 5 s, or 1180 a
        // second the other way.
        TweenAnchoredX(bg2Trans, -900, 5).SetEase(Steadily);                                  co_await Seconds(5);
    StopMinorEffect();  Put(zjSkele, -90, -1270);  Plays(zjSkele, "run8");
        Plays(dvrCSkele, "run8");  Crash();                                                   co_await Seconds(0.8);
    Hide(bg2Trans);  HeroCloseUp("speak_5", dvrCSkele);                                       co_await Seconds(0.4);
    Voice("draw2_awkward_lumo07");                                                            co_await Seconds(1.6);
    // The change to the street falls inside the 1.5 s camera transition: 0.9 s before it and 0.6 s
    // after it.
    WholeStage();  TransCamera(1.5f);                                                         co_await Seconds(0.9);
    CloseUpEnd();  Show(bg4Trans, dvrCSkele);  Put(dvrCSkele, 3700, -1300, 0.8f);             co_await Seconds(0.6);
    Plays(dvrCSkele, "run4", Looping);  Voice("draw2_awkward_vark13");
        // A steady 7400 units in 3 s. The crash after 2.5 s finds him at about x = -2467, and the
        // remaining 0.5 s lets the glide run out before he is placed anew.
        Glide(dvrCSkele, -3700, -850, 3).SetEase(Steadily);                                   co_await Seconds(2.5);
    Crash();                                                                                  co_await Seconds(0.5);
    // He now runs to the right, so he is turned round. The crash comes after 2 of 2.5 s, with four
    // fifths of the 5900 units behind him, at x = 1020.
    Show(bg4_1Trans);  Put(dvrCSkele, -3700, 0);  Turned(dvrCSkele);
        Glide(dvrCSkele, 2200, -1200, 2.5f).SetEase(Steadily);  Voice("draw2_awkward_vark14");
                                                                                              co_await Seconds(2);
    Crash();                                                                                  co_await Seconds(0.5);
    // Still turned from the run before, as this one also goes to the right. The crash again comes
    // half a second before the glide ends, and the close-up starts over that rest.
    Put(dvrCSkele, -1400, -2270);  Glide(dvrCSkele, 2400, 1500, 3).SetEase(Steadily);
        Voice("draw2_awkward_vark15");                                                        co_await Seconds(2.5);
    Crash();  CloseUpOf({10, -400, 1190, 2000}, 1);                                           co_await Seconds(2.5);
}
// clang-format on

} // namespace Zelto::DrawRENK
