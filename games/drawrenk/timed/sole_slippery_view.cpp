/*
 * Plays a two-page story about slipping as a timed run of shots over seven background layers. Once
 * the figures are loaded, LoadSkeleFinish clears the stage down to bg1 and the hero, and
 * PlayStartPlot1 leads up to the first drawing. TakePhotoComplete then runs FirstSlip or
 * SecondSlip by page. FirstSlip also steers OnFrame through the isScreenExpand flag, and uses
 * SlideBy to move ground and hero at one speed.
 */
#include "games/drawrenk/timed/sole_slippery_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kSoleSlippery = stories.Add({
    .chapter = 0,
    .level = 1,
    .scene = "SoleSlipperyRENKGame",
    .drawPage = "3",
    .storyTitle = "脚底滑溜溜",
    .pages = {{GameType::SoleSlippery_1,
               {{"soleSlippery/draw2_fruit_os01_1", "soleSlippery/draw2_fruit_os01_2",
                 "soleSlippery/draw2_fruit_os01_2"},
                kWatch},
               Turn::Lying},
              {GameType::SoleSlippery_2, {{"soleSlippery/draw2_fruit_os02"}, kWatch}, Turn::Lying}},
    .voiceFolder = "soleSlippery",
    .music = "draw2_bgm_carefree",
});

} // namespace

COMPONENT(SoleSlipperyView);

SoleSlipperyView::SoleSlipperyView() : TimedView(kSoleSlippery) {}

Routine SoleSlipperyView::OnLoadSkeleton()
{
    const Ref<Object> villains = bgTrans->Get("dvrSkele");
    // bg3 lies directly under bgTrans and not in the loaded scenery, so it is fetched here and not
    // with the other layers in LoadSkeleFinish.
    bg3Trans = bgTrans->Get("bg3");
    dvrBQBSkele = villains->Get<Puppet>("dvrBQB");
    dvrHeadTrans = villains->Get("dvrHead");

    co_await LoadScenery("soleslippery_bg");
    bzkZSkele = co_await LoadFigure("soleslippery_bzk_z", bgTrans->Get("bzkSkele"));
    dvrZSkele = co_await LoadFigure("soleslippery_dvr_z", villains, true);
    dvrCSkele = co_await LoadFigure("soleslippery_dvr_c", villains);
}

void SoleSlipperyView::LoadSkeleFinish()
{
    bg1Trans = Layer(bgTrans, "bg/bg1");
    bg2Trans = Layer(bgTrans, "bg/bg2");
    bg4Trans = Layer(bgTrans, "bg/bg4");
    bg5Trans = Layer(bgTrans, "bg/bg5");
    bg6Trans = Layer(bgTrans, "bg/bg6");
    bg7Trans = Layer(bgTrans, "bg/bg7");
    Hide(bg2Trans, bg4Trans, bg5Trans, bg6Trans, bg7Trans, dvrZSkele, dvrCSkele);
    Put(bzkZSkele, 60, -1200, 1.5f);
    // The order of these two calls matters. From, say, dvrBQB, dvrHead, dvrZ, dvrC they give dvrZ,
    // dvrC, dvrBQB, dvrHead; the other way round, dvrZ going first would push dvrC on to the third
    // place.
    dvrZSkele->object().MakeFirst();
    dvrCSkele->object().SetPlace(1);
    skele = {{bzkZSkele, dvrZSkele, dvrCSkele}, {bzkZSkele, dvrBQBSkele}};
}

void SoleSlipperyView::OnFrame()
{
    TimedView::OnFrame();
    // The easing goes a step further each frame for as long as the flag is up, which FirstSlip
    // allows for 2 seconds. Once the flag drops, the stage stays where it has got to until
    // WholeStage.
    if (isScreenExpand)
        EaseToward(bgTrans, -143, 2485, -143, 2485, 2.8f);
}

// Starts the thing at x = from and moves it left at 800 a second, keeping its y, so y must be set
// beforehand. The duration sets the distance, not the speed: from 3300 in 8.267 seconds it goes
// 6613.6 and ends at -3313.6. The even pace keeps two things in step even when they start at
// different times. It does not wait for the slide to end.
void SoleSlipperyView::SlideBy(Prop thing, float from, float seconds)
{
    constexpr float kSpeed = 800;
    Put(thing, from, thing->LocalPosition().y);
    GlideX(thing, from - kSpeed * seconds, seconds).SetEase(Steadily);
}

Routine SoleSlipperyView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? FirstSlip() : SecondSlip();
}

// clang-format off
Routine SoleSlipperyView::PlayStartPlot1()
{
                                                                                              co_await Seconds(2);
    // The head is set to scale 0 before it grows, so that it comes up from nothing. It later
    // shrinks back to 0 and is left that way, not hidden.
    Show(dvrHeadTrans);  Scale(dvrHeadTrans, 0);  Grow(dvrHeadTrans, 1, 0.5f);
        KitEffect("effcet_foodshow");                                                         co_await Seconds(0.5);
    Voice("draw2_fruit_lumo01");  Plays(bzkZSkele, "speak_1");                                co_await Seconds(3.833);
    Grow(dvrHeadTrans, 0, 0.3f);                                                              co_await Seconds(0.3);
    Voice("draw2_fruit_lumo02");  Plays(bzkZSkele, "speak_2").Then("idle");                   co_await Seconds(7.133);
    RequestTeaching();
}

Routine SoleSlipperyView::FirstSlip()
{
    // bg1 stays shown beneath, so hiding bg2 three steps later is enough to bring it back.
    Show(bg2Trans);  Put(bzkZSkele, 0, -900, 1);  Plays(bzkZSkele, "in");
        KitEffect("effcet_foodshow");                                                         co_await Seconds(0.5);
    StarAt(0, -1100);                                                                         co_await Seconds(4.678);
    Hide(bg2Trans);  Voice("draw2_fruit_lumo03");  Plays(bzkZSkele, "speak_3");               co_await Seconds(2.167);
    TransCamera(1.5f);                                                                        co_await Seconds(0.9);
    Hide(bg1Trans, bzkZSkele);  Show(bg2Trans, dvrZSkele);  Put(dvrZSkele, 34, -995, 0.6f);
        Music("draw2_bgm_fruit01");  CloseUp(-110, 1000, 2.1f);                               co_await Seconds(1.6);
    Voice("draw2_fruit_vark01");  Plays(dvrZSkele, "speak");                                  co_await Seconds(6.333);
    WholeStage();  Hide(bg2Trans, dvrZSkele);  Show(bg1Trans, bzkZSkele);
        // The same place and size as in LoadSkeleFinish. Other shots move and shrink the hero, so
        // he has to be put back here each time the story returns to bg1.
        Put(bzkZSkele, 60, -1200, 1.5f);  Plays(bzkZSkele, "idle_2", Looping);
        MinorEffect("draw2_effect_mvp01");                                                    co_await Seconds(0.392);
    Voice("draw2_fruit_lumo04");  Plays(bzkZSkele, "speak_4", Looping);                       co_await Seconds(1.533);
    Show(bg3Trans, dvrZSkele);  Plays(bzkZSkele, "lakai2", Looping);
        Put(dvrZSkele, 0, -1930, 3);  MinorEffect("draw2_effect_drop01");
        Plays(dvrZSkele, "xiong");                                                            co_await Seconds(2);
    Hide(bg3Trans);  Show(bg2Trans);  CloseUpOf({45, -316, 438, 702});
        Put(dvrZSkele, 54, -1030, 0.5f);  Plays(dvrZSkele, "shuai");
        Put(bzkZSkele, 84, -840, 0.5f);  Plays(bzkZSkele, "lakai2", Looping);
        Send(CMD_SHAKE_SCREEN);                                                               co_await Seconds(1);
    isScreenExpand = true;                                                                    co_await Seconds(2);
    isScreenExpand = false;  Plays(bzkZSkele, "lakai");                                       co_await Seconds(2);
    Hide(bg2Trans, dvrZSkele);  WholeStage();  Put(bzkZSkele, 60, -1200, 1.5f);
        Voice("draw2_fruit_lumo05");  Plays(bzkZSkele, "speak_5");                            co_await Seconds(3.9);
    Show(bg4Trans, dvrCSkele);  Hide(bzkZSkele);  CloseUpOf({0, 472, 835, 1482});
        // The ground slides for the whole shot while dvrCSkele stays at x 0, which makes him seem
        // to run. His drop takes the same 0.5 seconds as the wait, so the run clip starts as he
        // lands.
        SlideBy(bg4Trans, 3300, 8.267f);
        Put(dvrCSkele, 0, -1700, 1.6f);  GlideY(dvrCSkele, -700, 0.5f);
        MinorEffect("draw2_effect_drop02");                                                   co_await Seconds(0.5);
    MinorEffect("draw2_effect_drop03");  Plays(dvrCSkele, "run", Looping);                    co_await Seconds(2);
    Put(bzkZSkele, 0, -260, 1);  Show(bzkZSkele);  Plays(bzkZSkele, "run2", Looping);
        // The ground has been sliding for 2.5 seconds, so 8.267 - 2.5 = 5.767 makes both slides
        // end together, and the wait matches. The x of 0 given by Put is replaced by 2350 at once.
        SlideBy(bzkZSkele, 2350, 5.767f);  isScreenChanged = true;                            co_await Seconds(5.767);
    isScreenChanged = false;  Hide(bg4Trans, dvrCSkele);  WholeStage();
        Put(bzkZSkele, 60, -1200, 1.5f);  StopMinorEffect();  Music("draw2_bgm_fruit01");
        // The hero is left idle on bg1, where SecondSlip picks him up without a Show or Put.
        Voice("draw2_fruit_lumo06");  Plays(bzkZSkele, "speak_6").Then("idle");               co_await Seconds(6);
    TurnPage();
}

Routine SoleSlipperyView::SecondSlip()
{
                                                                                              co_await Seconds(1);
    Plays(bzkZSkele, "in_2");                                                                 co_await Seconds(0.5);
    StarAt(-550, -550);                                                                       co_await Seconds(1.5);
    Voice("draw2_fruit_lumo07");  Plays(bzkZSkele, "speak_7");                                co_await Seconds(4.333);
    Hide(bg1Trans);  Show(bg2Trans, dvrZSkele);  CloseUp(0, 1280, 2);
        Put(dvrZSkele, -60, -1520, 1);  Put(bzkZSkele, 130, -640, 0.85f); // Far off, and not on his head.
        // A looping effect has no end of its own; the StopMinorEffect at the next cut ends it
        // after 3.6 seconds.
        MinorEffect("draw2_effect_drop04", Looping);
        Plays(bzkZSkele, "run");  Plays(dvrZSkele, "run", Looping);                           co_await Seconds(0.5);
    Voice("draw2_fruit_vark02");                                                              co_await Seconds(3.1);
    StopMinorEffect();  Hide(bg2Trans);  WholeStage();  Show(bg5Trans);
        Put(bzkZSkele, 0, -640, 1);  Voice("draw2_fruit_lumo08");  Plays(bzkZSkele, "speak_8");
        Put(dvrZSkele, 0, -1700, 1.2f);  Plays(dvrZSkele, "run_2");                           co_await Seconds(3.6);
    Hide(bg5Trans, bzkZSkele);  Show(bg6Trans);  Put(dvrZSkele, 0, 0, 1);
        Plays(dvrZSkele, "bg");  MinorEffect("draw2_effect_drop05");                          co_await Seconds(0.8);
    // Put without a size keeps the 1 set in the shot before. dvrZSkele and dvrBQBSkele share one
    // place and start the same clip together, so a change to one must be made to the other.
    Hide(bg6Trans);  Show(bg7Trans, dvrBQBSkele);  Put(dvrZSkele, -60, -1900);
        Put(dvrBQBSkele, -60, -1900);  Plays(dvrBQBSkele, "shuai2");  Plays(dvrZSkele, "shuai2");
        MinorEffect("draw2_effect_drop06");  Voice("draw2_fruit_vark03");                     co_await Seconds(5.133);
    End({90, -490, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
