/*
 * Plays a trip from the beach through the stars to the moon, with one scenery whose layers are
 * shown, hidden and moved under the figures. The plots place the background and the figures
 * separately, so a camera move takes matching tweens on both. The star pieces are driven from
 * OnFrame, and the plot only switches them on and off. Figures and their places carry over from
 * one plot to the next, so the plots rely on running in order.
 */
#include "games/drawrenk/chained/moon_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kMoon = stories.Add({
    .chapter = 2,
    .level = 3,
    .scene = "MoonRENKGame",
    .drawPage = "23",
    .storyTitle = "神奇的星月之旅",
    .pages = {{GameType::Moon_1, {{"moon/draw2_moon_os01"}, kWatch}, Turn::Upright},
              {GameType::Moon_2,
               {{"moon/draw2_moon_os02_1", "moon/draw2_moon_os02_2", "moon/draw2_moon_os02_2"}, kWatch}}},
    .voiceFolder = "moon",
    .music = "draw2_bgm_sleep01",
});

} // namespace

COMPONENT(MoonView);

MoonView::MoonView() : ChainedView(kMoon) {}

Routine MoonView::OnLoadSkeleton()
{
    bg = co_await LoadScenery("moon_bg");
    dvrCSkele = co_await LoadFigure("moon_dvr_c", skele_parent);
    dvrZSkele = co_await LoadFigure("moon_dvr_z", skele_parent);
    bzkCSkele = co_await LoadFigure("moon_bzk_c", skele_parent);
    bzkSSSkele = co_await LoadFigure("moon_bzk_ss", skele_parent);
    bzkZSkele = co_await LoadFigure("moon_bzk_z", skele_parent);
}

void MoonView::LoadSkeleFinish()
{
    bg2 = Layer(bg, "bg2"), bg3 = Layer(bg, "bg3");
    // The star pieces stay children of bg, so placing bg moves them as a group, while BGMove
    // shifts them one by one.
    for (const char* piece : {"bg1/piece0", "bg1/piece1", "bg1/piece2", "bg1/piece3"})
        stars.bgs.push_back(Layer(bg, piece));
    Put(bg, 440, 2011, 2.6f);
    Put(bzkSSSkele, -20, -910, 0.8f);
    Plays(bzkSSSkele, "idle", Looping);
    // The first plot needs only the beach figure. The rest stay hidden until a plot has placed
    // them.
    Hide(bg3, bzkZSkele, bzkCSkele, dvrZSkele, dvrCSkele);
    // Each MakeLast puts its figure after the ones before it, so this list is the order of the
    // figures: the beach hero first, the bear in the wind last.
    for (const Ref<Puppet>& figure : {bzkSSSkele, bzkCSkele, bzkZSkele, dvrZSkele, dvrCSkele})
        figure->object().MakeLast();
    // One group for each page of kMoon, in the same order: the figures through which the hero acts
    // in the plot after that page.
    skele = {{bzkSSSkele, bzkCSkele}, {bzkZSkele, bzkCSkele}};
}

void MoonView::OnFrame()
{
    ChainedView::OnFrame();
    // Called on every frame, also on the beach and the moon. IsBgMove decides whether the stars
    // travel.
    stars.BGMove();
}

// clang-format off
Routine MoonView::PlayStartPlot1()
{
    Plays(bzkSSSkele, "speak_1");  MinorEffect("draw2_effect_moon01");            co_await Voice("draw2_moon_lumo01");
    Plays(bzkSSSkele, "speak_2");                                                 co_await Voice("draw2_moon_lumo02");
    Plays(bzkSSSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine MoonView::PlayStartPlot2()
{
    Put(bg, 1600, 3800, 3.7f);  Put(bzkSSSkele, 1200, -1000, 0.9f);  Plays(bzkSSSkele, "in");
        MinorEffect("draw2_effect_moon01");                                       co_await Seconds(0.8);
    Star();                                                                       co_await Seconds(1.7);
    // Hero and scenery shrink together over the same 0.5 seconds, which looks like a camera
    // drawing back. The wait of 1 second leaves another half second of rest.
    Grow(bzkSSSkele, 0.7f, 0.5f);  Glide(bzkSSSkele, 728, -1000, 0.5f);
        Grow(bg, 2.59f, 0.5f);  Glide(bg, 700, 2150, 0.5f);                       co_await Seconds(1);
    Plays(bzkSSSkele, "speak_3");                                                 co_await Voice("draw2_moon_lumo03");
    // The new figure is placed before it is shown, so it does not appear for a moment at its old
    // position.
    Hide(bzkSSSkele);  Put(bzkCSkele, 605, -955, 0.58f);  Show(bzkCSkele);
        Plays(bzkCSkele, "walk");                                                 co_await Seconds(3);
    MinorEffect("draw2_effect_moon03");                                           co_await Seconds(4.21);
    MinorEffect("draw2_effect_moon05_01");                                        co_await Seconds(2);
    // The transition lasts 1.5 seconds and the wait is half of it, so the scenery changes at its
    // midpoint. The next 0.75 seconds let it finish.
    TransCamera(1.5f);                                                            co_await Seconds(0.75);

    // Among the stars.
    Hide(bg2);  Put(bg, 0, -1300, 2);
        Put(bzkCSkele, 800, -250, 0.5f);  Plays(bzkCSkele, "fly", Looping);       co_await Seconds(0.75);
    stars.IsBgMove = true;  MinorEffect("draw2_effect_moon04");                   co_await Seconds(3);
    Put(bzkZSkele, -128, 300, 0.6f);  Plays(bzkZSkele, "speak_3");  Show(bzkZSkele);
        MinorEffect("draw2_effect_moon01");                                       co_await Voice("draw2_moon_lumo04");
    Hide(bzkZSkele);  MinorEffect("draw2_effect_moon04");                         co_await Seconds(2);
    Grow(bzkCSkele, 0.3f, 1);  GlideX(bzkCSkele, 500, 1);                         co_await Seconds(1);
    // The stars stop so that only the rocket moves, shrinking from 0.3 to 0.07. Its 2.9 seconds
    // end just before the 3 second wait does.
    stars.IsBgMove = false;  Grow(bzkCSkele, 0.07f, 2.9f);  Glide(bzkCSkele, 550, 1000, 2.9f);
        MinorEffect("draw2_effect_moon05_02");                                    co_await Seconds(3);

    // On the moon.
    Show(bg3);  Put(bg, 0, 0, 1.3f);  Put(bzkCSkele, 900, -600, 0.6f);  Plays(bzkCSkele, "down");
        MinorEffect("draw2_effect_moon02");                                       co_await Seconds(5.736);
    // Both move left by 130, the hero from 900 to 770, so he keeps his place on the ground. The
    // glides take 2.67 seconds but the wait is 2.364, so they are still running when the voice
    // starts.
    GlideX(bg, -130, 2.67f);  GlideX(bzkCSkele, 770, 2.67f);                      co_await Seconds(2.364);
    Voice("draw2_moon_lumo05");                                                   co_await Seconds(3.233);
    Voice("draw2_fruit_lumo04");  Hide(bzkCSkele);  Put(bg, -800, 0);
        Put(bzkZSkele, 0, -1200, 1.5f);  Show(bzkZSkele);  Plays(bzkZSkele, "speak_4");
                                                                                  co_await Seconds(2);
    MinorEffect("draw2_effect_mvp01");  Hide(bzkZSkele);  bg3->SetScale({1, 0.7f, 0});
        Put(dvrZSkele, 0, -1200, 1.5f);  Show(dvrZSkele);                         co_await Seconds(0.392);
    Plays(dvrZSkele, "speak");                                                    co_await Voice("draw2_moon_vark01");
                                                                                  co_await Seconds(0.5);
    // He is still where he was put before the bear spoke, so showing him is enough.
    Hide(dvrZSkele);  Show(bzkZSkele);  Plays(bzkZSkele, "speak");                co_await Seconds(0.2);
    MinorEffect("draw2_effect_mvp05");                                            co_await Seconds(0.5);
                                                                                  co_await Voice("draw2_moon_lumo06");
    StopMinorEffect();  TurnPage();
}

Routine MoonView::PlayStartPlot3()
{
    // The close figure was left visible at the end of the second plot, so this plot starts without
    // placing or showing it.
    Plays(bzkZSkele, "in");                                                       co_await Seconds(1);
    Star();                                                                       co_await Seconds(1);
    Plays(bzkZSkele, "speak_2");                                                  co_await Voice("draw2_moon_lumo07");
    // LoadSkeleFinish put the bear after the hero. Here the hero has to come last instead.
    Hide(bzkZSkele);  Show(dvrCSkele, bzkCSkele);  bzkCSkele->object().MakeLast();
        Put(dvrCSkele, 380, -990, 0.64f);  Plays(dvrCSkele, "fly");
        Put(bzkCSkele, -480, -990, 0.72f);  Plays(bzkCSkele, "wind");             co_await Seconds(1);
    Voice("draw2_moon_lumo08");  MinorEffect("draw2_effect_moon06", Looping);     co_await Seconds(2.6);
    Voice("draw2_moon_vark02");                                                   co_await Seconds(3.733);
    Plays(bzkCSkele, "cheering");  Put(dvrCSkele, 1555, 0, 0.8f);  Plays(dvrCSkele, "shuai");
        Voice("draw2_moon_vark03");                                               co_await Seconds(2);
    ShowResult({165, 600, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
