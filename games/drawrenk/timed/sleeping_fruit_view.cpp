/*
 * Plays a two-page story as a fixed timetable of shots. OnLoadSkeleton gets the scenery and
 * puppets, and LoadSkeleFinish then looks up the layers and leaves only the opening shot standing.
 * PlayStartPlot1 leads up to the first drawing; after that TakePhotoComplete picks the routine for
 * the current page. The shots share layers and puppets, which stay where they were last put, so a
 * routine counts on the stage the one before it left.
 */
#include "games/drawrenk/timed/sleeping_fruit_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kSleepingFruit = stories.Add({
    .chapter = 0,
    .level = 2,
    .scene = "SleepingFruitRENKGame",
    .drawPage = "5",
    .storyTitle = "森林里的昏睡果",
    .pages = {{GameType::SleepingFruit_1, {kWatch}}, {GameType::SleepingFruit_2, {kWatch}, Turn::Upright}},
    .voiceFolder = "sleepingFruit",
    .music = "draw2_bgm_sleep01",
});

} // namespace

COMPONENT(SleepingFruitView);

SleepingFruitView::SleepingFruitView() : TimedView(kSleepingFruit) {}

Routine SleepingFruitView::OnLoadSkeleton()
{
    const Ref<Object> heroes = bgTrans->Get("bzkSkele"), villains = bgTrans->Get("dvrSkele");
    // hsg is already in the scene, so it is fetched; the other puppets are loaded.
    hsgSkele = heroes->Get<Puppet>("hsg");

    co_await LoadScenery("sleepingfruit_bg_a", "bgA");
    co_await LoadScenery("sleepingfruit_bg_b", "bgB", 3);
    bzkSSSkele = co_await LoadFigure("sleepingfruit_bzk_ss", heroes);
    bzkBSkele = co_await LoadFigure("sleepingfruit_bzk_b", heroes);
    bzkCSkele = co_await LoadFigure("sleepingfruit_bzk_c", heroes);
    dvrZSkele = co_await LoadFigure("sleepingfruit_dvr_z", villains);
    dvrCSkele = co_await LoadFigure("sleepingfruit_dvr_c", villains);
    dvrBSkele = co_await LoadFigure("sleepingfruit_dvr_b", villains);
    birdSkele = co_await LoadFigure("sleepingfruit_bird", villains);
}

void SleepingFruitView::LoadSkeleFinish()
{
    bg1Trans = Layer(bgTrans, "bgA/bg1");
    bg2Trans = Layer(bgTrans, "bgA/bg2");
    bg3Trans = Layer(bgTrans, "bgA/bg3");
    bg4Trans = Layer(bgTrans, "bgA/bg4");
    bg5Trans = Layer(bgTrans, "bgA/bg5");
    bg2_1Trans = Layer(bgTrans, "bgB/bg2_1");
    bg4_1Trans = Layer(bgTrans, "bgB/bg4_1");
    bg5_1Trans = Layer(bgTrans, "bgB/bg5_1");
    // hsg was in the scene before the loaded heroes came under the same parent, so it can only be
    // moved to the end now.
    hsgSkele->object().MakeLast();
    // bg1Trans and dvrZSkele are left out of these two lists: they make the opening shot.
    Hide(bg2Trans, bg3Trans, bg4Trans, bg5Trans, bg2_1Trans, bg4_1Trans, bg5_1Trans);
    Hide(bzkSSSkele, bzkBSkele, bzkCSkele, dvrBSkele, dvrCSkele, birdSkele);
    Put(dvrZSkele, -250, -970, 1);
    skele = {{dvrZSkele, dvrCSkele, birdSkele, bzkCSkele, dvrBSkele, hsgSkele}, {bzkSSSkele}};
}

// Only x is set; y is read back, so the layer keeps its height. The callers pass -3600, -2300 and
// -1000, places 1300 apart. Hiding the previous shot is left to the caller.
void SleepingFruitView::Glade(float x) const
{
    bg4Trans->SetAnchoredPosition({x, bg4Trans->AnchoredPosition().y});
    Show(bg4Trans);
}

// Hands on the chosen routine instead of waiting for it here. Page 0 gets the bear's throw, any
// other page the batting.
Routine SleepingFruitView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? TheBearThrows() : TheHeroBats();
}

// clang-format off
Routine SleepingFruitView::PlayStartPlot1()
{
                                                                                              // Here and below, the left column is what happens at
                                                                                              // one moment and the right column how long to wait
                                                                                              // before the next. Changing one wait shifts
                                                                                              // everything after it in the routine.
                                                                                              co_await Seconds(2);
    CloseUpOf({-240, -411, 760, 1570});  Plays(dvrZSkele, "speak_1");
        Voice("draw2_sleep_vark01");                                                          co_await Seconds(9.533);
    Plays(dvrZSkele, "speak_2").Then("idle_2");                                               co_await Seconds(0.7);
    Voice("draw2_sleep_vark02");                                                              co_await Seconds(4.633);
    Voice("draw2_sleep_os01");                                                                co_await Seconds(4.636);
    RequestTeaching();
}

Routine SleepingFruitView::TheBearThrows()
{
    WholeStage();  Plays(dvrZSkele, "in");
        co_await Repeat("draw2_effect_sleep01", 10, 0.207f);                                  co_await Seconds(0.563);
    CloseUpOf({-87, -206, 1000, 1935});  Plays(dvrZSkele, "speak_3");
        Voice("draw2_sleep_vark03");                                                          co_await Seconds(8.262);
    MinorEffect("draw2_effect_sleep02");                                                      co_await Seconds(0.577);
    // A cut hides the last shot and shows the next in the same moment. Whatever it leaves out of
    // Hide stays on stage, as the bird and bzkCSkele do below.
    WholeStage();  Hide(bg1Trans, dvrZSkele);  Show(bg2Trans, bg2_1Trans, dvrCSkele);
        Put(dvrCSkele, -260, -1320, 1);  Plays(dvrCSkele, "diu_1");
        MinorEffect("draw2_effect_comet05");                                                  co_await Seconds(2.333);
    Hide(bg2Trans, bg2_1Trans, dvrCSkele);  Show(bg3Trans, birdSkele);
        Put(birdSkele, 130, -760, 1.5f);  Plays(birdSkele, "za");
        MinorEffect("draw2_effect_comet06");                                                  co_await Seconds(1.778);
    MinorEffect("draw2_effect_comet06");                                                      co_await Seconds(1.701);
    co_await Repeat("draw2_effect_sleep03", 3, 0.507f);
    // The bird moves 150 to the left, from 130 to -20, in 2 seconds; the wait of 2.619 lets it
    // arrive before the next sound.
    GlideX(birdSkele, -20, 2);  MinorEffect("draw2_effect_sleep04");                          co_await Seconds(2.619);
    MinorEffect("draw2_effect_sleep05");                                                      co_await Seconds(0.681);
    // The bird is not hidden but carried over into the glade, shrunk from 1.5 to 0.8. Its two
    // clips run on by themselves through the shot's 5.8 seconds (1.293 + 0.807 + 3.7).
    PauseMusic();  Hide(bg3Trans);  Glade(-3600);  Show(bzkSSSkele);
        Put(bzkSSSkele, 670, -1100, 1.2f);  Put(birdSkele, -260, -50, 0.8f);
        Plays(bzkSSSkele, "luo");  Plays(birdSkele, "luo").Then("shui");
        MinorEffect("draw2_effect_sleep06");                                                  co_await Seconds(1.293);
    MinorEffect("draw2_effect_sleep01");                                                      co_await Seconds(0.807);
    Music("draw2_bgm_chase01");  Plays(bzkSSSkele, "speak_1");  Voice("draw2_sleep_lumo01");  co_await Seconds(3.7);
    Hide(bg4Trans, bzkSSSkele, birdSkele);  Show(bg1Trans, dvrCSkele);
        Put(dvrCSkele, -195, -720, 1.2f);  Plays(dvrCSkele, "diu_2");
        MinorEffect("draw2_effect_sleep02");                                                  co_await Seconds(0.577);
    Voice("draw2_sleep_vark05");  MinorEffect("draw2_effect_comet05");                        co_await Seconds(1.021);
    MinorEffect("draw2_effect_sleep03");                                                      co_await Seconds(0.235);
    // bzkCSkele serves two shots: here it plays hsg_lx beside the running hero, and the next cut
    // keeps its place and size and only changes the clip to speak.
    Hide(bg1Trans, dvrCSkele);  Glade(-2300);  Show(bg4_1Trans, bzkBSkele, bzkCSkele);
        Put(bzkBSkele, 255, -915, 1.2f);  Put(bzkCSkele, 185, -1175, 1.2f);
        Plays(bzkCSkele, "hsg_lx");  Plays(bzkBSkele, "run");  Voice("draw2_sleep_lumo06");
        co_await Repeat("draw2_effect_sleep01", 5, 0.207f);                                   co_await Seconds(4.065);
    Hide(bg4Trans, bg4_1Trans, bzkBSkele);  Show(bg5Trans, bg5_1Trans);
        Plays(bzkCSkele, "speak");                                                            co_await Seconds(1.1);
    Voice("draw2_sleep_lumo02");  co_await Repeat("draw2_effect_sleep01", 5, 0.207f);         co_await Seconds(1.782);
    Voice("draw2_sleep_lumo03");                                                              co_await Seconds(1.75);
    // The stage is emptied first because OneMoreThrow hides nothing of its caller's.
    Hide(bg5Trans, bg5_1Trans, bzkCSkele);                                                    co_await OneMoreThrow();
    // The second page opens on this shot: TheHeroBats plays bzkSSSkele without showing it or the
    // glade, so both must be left on stage.
    PauseMusic();  Glade(-1000);  Show(bzkSSSkele);  Put(bzkSSSkele, -340, -1100, 1.2f);
        Plays(bzkSSSkele, "speak_2").Then("1idle2");                                          co_await Seconds(0.3);
    Voice("draw2_sleep_lumo04");                                                              co_await Seconds(4.166);
    Voice("draw2_sleep_lumo05");                                                              co_await Seconds(3.167);
    Voice("draw2_sleep_os02");                                                                co_await Seconds(5.42);
    TurnPage();
}

// Used on both pages, and 3.667 seconds long (1.021 + 1.444 + 1.202). The bear stands at x 195
// instead of the -195 of his earlier throw. He and his layer are hidden again at the end, so the
// caller must set up the next shot.
Routine SleepingFruitView::OneMoreThrow()
{
    // To the left, where the hero stands next.
    Show(bg1Trans, dvrCSkele);  Put(dvrCSkele, 195, -720, 1.2f);  Turned(dvrCSkele);  Plays(dvrCSkele, "diu_3");
        MinorEffect("draw2_effect_comet05");                                                  co_await Seconds(1.021);
    MinorEffect("draw2_effect_sleep03");                                                      co_await Seconds(1.444);
    Voice("draw2_sleep_vark06");                                                              co_await Seconds(1.202);
    Hide(bg1Trans, dvrCSkele);
}

Routine SleepingFruitView::TheHeroBats()
{
                                                                                              co_await Seconds(1);
    Plays(bzkSSSkele, "in");  KitEffect("effcet_foodshow");                                   co_await Seconds(0.5);
    StarAt(470, -330);                                                                        co_await Seconds(1.5);
    Hide(bg4Trans, bzkSSSkele);                                                               co_await OneMoreThrow();
    // Fruit and hero start their tan clips in the same moment and have to stay in step. No Seconds
    // follows the Repeat, so its 7 sounds, 0.577 apart, are what holds the shot for about 4
    // seconds.
    Glade(-1000);  Show(bzkSSSkele, hsgSkele);  Put(bzkSSSkele, -430, -1100, 0.85f);
        Plays(hsgSkele, "tan");  Plays(bzkSSSkele, "tan");
        Voice("draw2_sleep_lumo07");                                                          co_await Repeat("draw2_effect_sleep07", 7, 0.577f);
    Hide(bg4Trans, bzkSSSkele);  Show(bg3Trans, dvrBSkele);  Put(dvrBSkele, 0, -1740, 2);
        Plays(dvrBSkele, "hpp");  Voice("draw2_sleep_vark07");
        co_await Repeat("draw2_effect_sleep03", 3, 0.507f);                                   co_await Seconds(0.379);
    Hide(bg3Trans, dvrBSkele);  Show(bg1Trans, dvrZSkele);  Put(dvrZSkele, 50, -860, 1);
        Plays(dvrZSkele, "hp").Then("end");                                                   co_await Seconds(1.6);
    MinorEffect("draw2_effect_sleep04");                                                      co_await Seconds(0.995);
    MinorEffect("draw2_effect_sleep08");                                                      co_await Seconds(0.576);
    // The longest wait of the story belongs to this speech; End must come after it.
    CloseUpOf({10, -330, 1010, 1600}, 3);  Music("draw2_bgm_lose");  Voice("draw2_sleep_vark08");
                                                                                              co_await Seconds(11.482);
    End({-120, -610, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
