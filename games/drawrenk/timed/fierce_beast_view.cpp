/*
 * Stages a chase in two drawings along a road that scrolls by itself. OnFrame moves the tiles,
 * while the plot routines only set direction, speed and the moving flag, and slide the puppets
 * across the picture on top of that. The opening and TheThrow lead to the cave, where the page
 * turns; TheBeast carries on in that same picture and ends the level. Positions of plus or minus
 * 3700 serve as the places beside the picture where runners wait or vanish.
 */
#include "games/drawrenk/timed/fierce_beast_view.h"

namespace Zelto::DrawRENK {
namespace {

/// Seconds into the beast's animation "run".
constexpr float kWayBack = 6;

const Draw::Story& kFierceBeast = stories.Add({
    .chapter = 1,
    .level = 2,
    .scene = "FierceBeastRENKGame",
    .drawPage = "14",
    .storyTitle = "凶猛的野兽",
    .pages =
        {{GameType::FierceBeast_1,
          {{"fierceBeast/draw2_animal_os03_1", "fierceBeast/draw2_animal_os03_2", "fierceBeast/draw2_animal_os03_3"},
           kWatch}},
         {GameType::FierceBeast_2,
          {{"fierceBeast/draw2_animal_os04_1", "fierceBeast/draw2_animal_os04_2", "fierceBeast/draw2_animal_os04_3"},
           kFaceGrows,
           kWatch},
          Turn::HeadLeft}},
    .voiceFolder = "fierceBeast",
    .music = "draw2_bgm_chase01",
});

} // namespace

COMPONENT(FierceBeastView);

FierceBeastView::FierceBeastView() : TimedView(kFierceBeast) {}

Routine FierceBeastView::OnLoadSkeleton()
{
    // These parts already stand in the scene and are found by name; the sceneries and figures
    // below are loaded one after another.
    const Ref<Object> heroes = bgTrans->Get("bzkSkele"), villains = bgTrans->Get("dvrSkele");
    bg1Trans = bgTrans->Get("bg1");
    bg4ImgTrans = bgTrans->Get<Image>("bg4");
    dvrBSkele = villains->Get<Puppet>("dvrB"), dvrHeadSkele = villains->Get<Puppet>("dvrHead");

    co_await LoadScenery("beasst_bg_a", "bgA");
    co_await LoadScenery("beasst_bg_b", "bgB");
    bzkSSSkele = co_await LoadFigure("beasst_bzk_ss", heroes);
    bzkBSkele = co_await LoadFigure("beasst_bzk_b", heroes);
    bzkCSkele = co_await LoadFigure("beasst_bzk_c", heroes);
    dvrCSkele = co_await LoadFigure("beasst_dvr_c", villains);
}

void FierceBeastView::LoadSkeleFinish()
{
    runBg1Trans = Layer(bgTrans, "bgA/runBg1");
    runBg2Trans = Layer(bgTrans, "bgA/runBg2");
    bg2Trans = Layer(bgTrans, "bgB/bg2");
    bg3Trans = Layer(bgTrans, "bgB/bg3");
    // This puppet sits inside the tree layer, so bg3Trans must be found first. It is hidden on its
    // own as well, and TheBeast has to show both.
    dvrRunSkele = Figure(bg3Trans, "dvrRun");
    Hide(runBg2Trans, bg2Trans, bg3Trans, bzkSSSkele, bzkBSkele, dvrCSkele, dvrRunSkele);

    // Only the road seen from the side scrolls. runBg2Trans, the view from ahead, is not among the
    // moving tiles.
    road.bgs = {Layer(runBg1Trans, "tile0"), Layer(runBg1Trans, "tile1")};
    // Puts the bear before the other figures under his parent, dvrBSkele and dvrHeadSkele
    // included.
    dvrCSkele->object().MakeFirst();
    Put(bzkCSkele, 0, -1040, 1.2f);
    // The hero runs from the start, as he and the side road are what the opening shows before the
    // bear comes in.
    Plays(bzkCSkele, "run", Looping);
    skele = {{bzkSSSkele, dvrCSkele}, {bzkBSkele}};
}

// The road is advanced after the base class has done its frame. It is asked to move on every
// frame, also while its layer is hidden, so a routine that wants it still has to clear IsBgMove.
void FierceBeastView::OnFrame()
{
    TimedView::OnFrame();
    road.BGMove();
}

// Also restarts a stopped road. The tiles go on from where they are, so a change of direction
// makes no jump.
void FierceBeastView::MoveRoad(Vec2 direction, float speed)
{
    road.direction = direction;
    road.bgSpeed = speed;
    road.IsBgMove = true;
}

// Hands back the chosen routine without awaiting it. TheThrow ends with TurnPage, which leads to
// the second drawing.
Routine FierceBeastView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? TheThrow() : TheBeast();
}

// clang-format off
Routine FierceBeastView::PlayStartPlot1()
{
    // The bear closes in at a steady pace, 3080 units in 2 s, and the wait is just as long, so he
    // is in place when the sound of running starts.
    Show(dvrCSkele);  Put(dvrCSkele, -3700, -1100, 1.2f);  Plays(dvrCSkele, "run", Looping);
        Run(dvrCSkele, -620, 2);                                                              co_await Seconds(2);
    Plays(bzkCSkele, "run", Looping);  MinorEffect("draw2_effect_animal01", Looping);
        Voice("draw2_animal_os01");                                                           co_await Seconds(3.924);
    Plays(bzkCSkele, "run_2").Then("run");                                                    co_await Seconds(0.3);
    Voice("draw2_animal_lumo01");                                                             co_await Seconds(3.7);
    // He stays near enough to be talked to.
    Run(bzkCSkele, 250, 1);  Run(dvrCSkele, -400, 1);  Plays(dvrCSkele, "run2").Then("run");  co_await Seconds(1.1);
    Voice("draw2_animal_vark01");                                                             co_await Seconds(3.9);
    // The cubic start holds both back: after 1 of 2 s an eighth of the way is done, which puts the
    // hero at about 681 and the bear at about 113. They leave mostly in the second half.
    RunOff(bzkCSkele, 3700, 2);  RunOff(dvrCSkele, 3700, 2);                                  co_await Seconds(2);
    Hide(runBg1Trans, dvrCSkele, bzkCSkele);  Show(runBg2Trans, bzkSSSkele);
        Put(bzkSSSkele, 300, -500, 1.2f);  Plays(bzkSSSkele, "run2").Then("run");
        // Ends the looping run that started with the narrator's voice; the cut to the view from
        // ahead would not stop it.
        StopMinorEffect();  Voice("draw2_animal_lumo02");                                     co_await Seconds(5.8);
    RequestTeaching();
}

Routine FierceBeastView::TheThrow()
{
    // Hero and road from ahead are still shown from the opening, so nothing is put up here.
    Plays(bzkSSSkele, "run_in");                                                              co_await Seconds(0.3);
    KitEffect("effcet_foodshow");                                                             co_await Seconds(0.5);
    StarAt(160, -330);                                                                        co_await Seconds(1.6);
    Plays(bzkSSSkele, "run_3");  Voice("draw2_animal_lumo03");                                co_await Seconds(3.1);
    Voice("draw2_animal_lumo04");                                                             co_await Seconds(1.7);
    Hide(bzkSSSkele, runBg2Trans);  Show(bg1Trans, dvrCSkele);  Put(dvrCSkele, 0, -500, 1.2f);
        MinorEffect("draw2_effect_animal02");  Plays(dvrCSkele, "ggj_fly");                   co_await Seconds(2);
    Hide(bg1Trans);  Show(runBg1Trans);  Put(dvrCSkele, 0, -1100);  Plays(dvrCSkele, "da");
        Run(dvrCSkele, 2000, 2);                                                              co_await Seconds(0.3);
    // The road has been going left since the start and now turns right. It runs for 1.933 s and so
    // stops at 2.233 s, shortly after the bear's 2 s slide is over.
    MoveRoad(MovingBackground::kRight, 2000);  Voice("draw2_animal_vark02");                  co_await Seconds(1.933);
    road.IsBgMove = false;                                                                    co_await Seconds(3);
    // Back to the direction and speed the road began with; the call also lifts the stop set
    // before.
    MoveRoad(MovingBackground::kLeft, 3000);  Hide(dvrCSkele);  Show(bzkCSkele);
        Put(bzkCSkele, 0, -1040);  Plays(bzkCSkele, "run_3").Then("run");                     co_await Seconds(0.3);
    Voice("draw2_animal_lumo05");  MinorEffect("draw2_effect_animal01", Looping);             co_await Seconds(3.7);
    Run(bzkCSkele, 3700, 2);                                                                  co_await Seconds(2);
    // Cave and bzkBSkele remain until the page turns, and TheBeast opens with them without a Show.
    Hide(runBg1Trans, bzkCSkele);  Show(bg2Trans, bzkBSkele);  Put(bzkBSkele, 0, -900, 0.9f);
        Plays(bzkBSkele, "speak").Then("idle");  MinorEffect("draw2_effect_animal05");        co_await Seconds(2.5);
    Voice("draw2_animal_lumo06");                                                             co_await Seconds(1.1);
                                                                                              co_await Seconds(1);
    Voice("draw2_animal_os02");                                                               co_await Seconds(6.86);
    TurnPage();
}

Routine FierceBeastView::TheBeast()
{
                                                                                              co_await Seconds(1);
    Show(dvrCSkele);  Plays(bzkBSkele, "open");
        MinorEffect("draw2_effect_animal03");  Put(dvrCSkele, -3700, -910);
        // The dash takes 0.6 s and so does the wait. Only then is the runner replaced by dvrBSkele
        // at the same point (0, -910), so the two puppets pass for one bear.
        Run(dvrCSkele, 0, 0.6f);  Plays(dvrCSkele, "run", Looping);                           co_await Seconds(0.6);
    Hide(dvrCSkele);  Show(dvrBSkele);  Put(dvrBSkele, 0, -910, 1);
        Plays(dvrBSkele, "idle", Looping);                                                    co_await Seconds(0.733);
    // Rises in two steps, to half in 0.3 s and to full in 0.1 s, each waited for, and then fades
    // while the beast already shows itself.
    Flash(bg4ImgTrans, 0.5f, 0.3f);                                                           co_await Seconds(0.3);
    Flash(bg4ImgTrans, 1, 0.1f);                                                              co_await Seconds(0.1);
    FlashOut(bg4ImgTrans);  Plays(bzkBSkele, "open2").Then("idle_1");
        Voice("draw2_animal_beast01");                                                        co_await Seconds(5);
    Hide(dvrBSkele);  Show(dvrCSkele);  Put(dvrCSkele, 0, -910);  RunOff(dvrCSkele, 3700, 3);
        Plays(dvrCSkele, "run3", Looping);  Voice("draw2_animal_vark03");                     co_await Seconds(3);
    Hide(bzkBSkele, bg2Trans);  Show(runBg1Trans);  Put(dvrCSkele, -3700, -910);
        MinorEffect("draw2_effect_animal01", Looping);
        // The cubic end brings him in quickly: after 1 s he has covered seven eighths of the way
        // and is at about -463. The third second is running on the spot while the road passes.
        RunIn(dvrCSkele, 0, 2);                                                               co_await Seconds(3);
    // The handover overlaps: after 1 s the bear is still at about 463 while the beast, coming
    // steadily, has reached -1850.
    RunOff(dvrCSkele, 3700, 2);  Put(bzkBSkele, -3700, -910);  Turned(bzkBSkele);  Show(bzkBSkele);
        Plays(bzkBSkele, "run", Looping);  Run(bzkBSkele, 0, 2);                              co_await Seconds(2);
    Voice("draw2_animal_beast02");                                                            co_await Seconds(1);
    // The slide lasts 3 s and the road stops after 2, with the beast at about 2467; the last
    // second takes it out of the picture.
    Run(bzkBSkele, 3700, 3);                                                                  co_await Seconds(2);
    StopMinorEffect();  road.IsBgMove = false;                                                co_await Seconds(1);
    // The chase comes back from the other side, so road and bear are both reversed. The bear stays
    // turned from here on, until he is hidden at the tree.
    MoveRoad(MovingBackground::kRight, 3000);  MinorEffect("draw2_effect_animal01", Looping);
        Put(dvrCSkele, 3700, -910);  Turned(dvrCSkele);  Plays(dvrCSkele, "run3", Looping);
        RunIn(dvrCSkele, 0, 2);                                                               co_await Seconds(2);
    Voice("draw2_animal_vark04");                                                             co_await Seconds(2);
    // Takes back the turn made for the first pass. The animation is entered 6 s in rather than at
    // its start, and the bear's exit and the beast's entry share the same 3 s.
    RunOff(dvrCSkele, -3700, 3);  Put(bzkBSkele, 3700, -910);  Turned(bzkBSkele, false);
        bzkBSkele->PlayFrom("run", kWayBack);  RunIn(bzkBSkele, 0, 3);                        co_await Seconds(3);
    Voice("draw2_animal_beast03");                                                            co_await Seconds(2);
    RunOff(bzkBSkele, -1500, 2);                                                              co_await Seconds(2);
    StopMinorEffect();  Hide(runBg1Trans, dvrCSkele, bzkBSkele);  Show(bg3Trans, dvrRunSkele);
        Plays(dvrRunSkele, "run_2");  Voice("draw2_animal_vark06");                           co_await Seconds(3.5);
    Show(dvrHeadSkele, bzkBSkele);  Plays(dvrHeadSkele, "speak").Then("idle");
        // bzkBSkele was hidden with the road, so its move to the left edge is not seen. It then
        // slides 2170 units in 1 s and idles there while the voice goes on.
        Put(bzkBSkele, -2400, -1130, 0.8f);  Plays(bzkBSkele, "idle_1", Looping);  Run(bzkBSkele, -230, 1);
        MinorEffect("draw2_effect_animal04");  Voice("draw2_animal_vark05");                  co_await Seconds(5);
    // Taken from where the head stands in the scene, 90 higher. Nothing here places that puppet,
    // so the point follows if it is moved in the scene.
    End(dvrHeadSkele->object().LocalPosition() + Vec3{0, 90, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
