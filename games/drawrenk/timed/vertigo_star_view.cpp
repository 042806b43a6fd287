/*
 * Plays a two-page story in which figures and their stars move as pairs. LoadSkeleFinish ties each
 * figure to its star in an Ensemble, so that one Enter, Act, Glide or Leave serves both.
 * PlayStartPlot1 brings the bear in and asks for the teaching; after a photo TakePhotoComplete
 * runs TheChase or TheShield. `hero` and `runner` are two guises of one character, so one leaves
 * before the other enters. TheChase ends on the pasture, and TheShield starts by clearing it.
 */
#include "games/drawrenk/timed/vertigo_star_view.h"

namespace Zelto::DrawRENK {
namespace {

/// Seconds. The animation "run" is one for the hill and the pasture, and keeps time with the glides across both.
constexpr float kPastureInRun = 3;

const Draw::Story& kVertigoStar = stories.Add({
    .chapter = 2,
    .level = 1,
    .scene = "VertigoStarRENKGame",
    .drawPage = "18",
    .storyTitle = "眩晕星好可怕",
    .pages = {{GameType::VertigoStar_1, {{"vertigostar/draw2_vertigo_os03"}, kWatch}},
              {GameType::VertigoStar_2, {{"vertigostar/draw2_vertigo_os04"}, kWatch}}},
    .voiceFolder = "vertigostar",
    .music = "draw2_bgm_sleep01",
});

} // namespace

COMPONENT(VertigoStarView);

VertigoStarView::VertigoStarView() : TimedView(kVertigoStar) {}

Routine VertigoStarView::OnLoadSkeleton()
{
    // The stars, the head and the hay come with the scene, while the three figures are loaded
    // below into the same two parents.
    const Ref<Object> heroes = bgTrans->Get("bzkSkele"), villains = bgTrans->Get("dvrSkele");
    bg4Trans = bgTrans->Get("bg4");
    bzqSkele = heroes->Get<Puppet>("bzqSS"), bzqXCSkele = heroes->Get<Puppet>("bzqC");
    bzqHSkele = villains->Get<Puppet>("bzqSS"), dvrHeadSkele = villains->Get<Puppet>("dvrHead");
    haySkele = villains->Get<Puppet>("hay");

    co_await LoadScenery("vertigostar_bg");
    bzkSSSkele = co_await LoadFigure("vertigostar_bzk_ss", heroes);
    bzkCSkele = co_await LoadFigure("vertigostar_bzk_c", heroes);
    dvrSSSkele = co_await LoadFigure("vertigostar_dvr_ss", villains);
}

void VertigoStarView::LoadSkeleFinish()
{
    bg1Trans = Layer(bgTrans, "bg/bg1");
    bg2Trans = Layer(bgTrans, "bg/bg2");
    bg3Trans = Layer(bgTrans, "bg/bg3");
    Hide(bg2Trans, bg3Trans, bzkSSSkele, bzkCSkele);
    // The order of these two calls matters: place 2 is counted with `bzkSSSkele` already moved to
    // the bottom.
    bzkSSSkele->object().MakeFirst();
    bzkCSkele->object().SetPlace(2);
    dvrSSSkele->object().MakeFirst();

    bear.puppets = {dvrSSSkele, bzqHSkele};
    hero.puppets = {bzkSSSkele, bzqSkele};
    runner.puppets = {bzkCSkele, bzqXCSkele};
    // Starts him high on the left, half size, from where the opening glides him to (0, -280).
    bear.Enter(-1500, 1600, 0.5f);
    skele = {{bzqHSkele, bzqXCSkele, bzqSkele}, {bzkSSSkele}};
}

// Page 0 has the star drawn and page 1 the shield; each routine ends its own page, with TurnPage
// or End.
Routine VertigoStarView::TakePhotoComplete()
{
    return PageOfStory() == 0 ? TheChase() : TheShield();
}

// clang-format off
Routine VertigoStarView::PlayStartPlot1()
{
    // The glide takes 2 of the 3 seconds, which leaves him still for one before the close-up.
    bear.Glide(0, -280, 2);                                                                   co_await Seconds(3);
    CloseUpOf(kPilot);  bear.ActThen("speak_1", "idle_2");
        Voice("draw2_vertigo_vark01");                                                        co_await Seconds(10.8);
    Voice("draw2_vertigo_os01");                                                              co_await Seconds(5.608);
    RequestTeaching();
}

Routine VertigoStarView::TheChase()
{
    // "speak_2" gets 5.1 seconds in all (1.1 + 0.577 + 0.523 + 2.9), and the effects and the voice
    // are cued inside it. Moving one cue means taking the same time from the next wait, or the cut
    // comes late.
    bear.Act("speak_2");                                                                      co_await Seconds(1.1);
    MinorEffect("draw2_effect_sleep02");                                                      co_await Seconds(0.577);
    MinorEffect("draw2_effect_vertigo01");                                                    co_await Seconds(0.523);
    Voice("draw2_vertigo_vark02");                                                            co_await Seconds(2.9);
    Music("draw2_bgm_chase01");  Hide(bg1Trans);  Show(bg4Trans);  WholeStage();
        // Repeat already waits after its last effect: 10 × 0.107 = 1.07 seconds, and with 7.997
        // more the flight lasts 9.067.
        bear.Act("xx_flying");  co_await Repeat("draw2_effect_vertigo02", 10, 0.107f);        co_await Seconds(7.997);
    Hide(bg4Trans);  bear.Leave();  Show(bg2Trans);  hero.Enter(0, -1030, 1);
        CloseUp(0, 670, 2.5f);  hero.Act("speak_2");                                          co_await Seconds(0.5);
    Voice("draw2_vertigo_lumo01");                                                            co_await Seconds(3.217);
    WholeStage();                                                                             co_await Seconds(0.606);
    Voice("draw2_vertigo_lumo02");                                                            co_await Seconds(0.81);
    // Only the figure is swapped and glided here; `runner` enters as a pair at the pasture.
    Hide(bzkSSSkele);  Put(bzkCSkele, 40, -950, 1.1f);  Show(bzkCSkele);
        Plays(bzkCSkele, "run", Looping);  MinorEffect("draw2_effect_vertigo03", Looping);
        // An even pace, to match the running. These 3 seconds are the ones `kPastureInRun` skips,
        // so the two must change together.
        GlideX(bzkCSkele, -3300, 3).SetEase(Steadily);                                        co_await Seconds(3);
    // Figure and star both start at second 3 of "run", which keeps them in step. The three passes
    // last 2 + 3 + 3 = 8 seconds and carry the animation on to second 11 without a restart. Enter
    // only sets each pass back to its starting side, with `true` for the passes to the right.
    Hide(bg2Trans);  hero.Leave();  Show(bg3Trans);  runner.Enter(0, -1300, 2, true);
        bzkCSkele->PlayFrom("run", kPastureInRun);  bzqXCSkele->PlayFrom("run", kPastureInRun);
        MinorEffect("draw2_effect_vertigo03", Looping);  runner.GlideX(6200, 2);              co_await Seconds(2);
    runner.Enter(3100, -1300, 1);  runner.GlideX(-4500, 3);                                   co_await Seconds(3);
    runner.Enter(-4000, -1300, 2, true);  runner.GlideX(6200, 3);                             co_await Seconds(3);
    StopMinorEffect();  runner.Act("tired", Looping);  Voice("draw2_vertigo_os02");           co_await Seconds(6.372);
    PauseMusic();  TurnPage();
}

Routine VertigoStarView::TheShield()
{
                                                                                              co_await Seconds(1);
    Hide(bg3Trans);  runner.Leave();  Show(bg2Trans);  hero.Enter(350, -1030, 1);
        hero.Act("dang");  VoiceOf("sleepingFruit", "draw2_sleep_lumo07");                    co_await Seconds(1);
    // 6 × 0.577 = 3.462 seconds of knocks, and 0.038 to make 3.5. The second round, in "dang2", is
    // filled up to 4 in the same way.
    co_await Repeat("draw2_effect_sleep07", 6, 0.577f);                                       co_await Seconds(0.038);
    Hide(bg2Trans);  hero.Leave();  Show(bg1Trans);  bear.Enter(0, -280, 0.5f);
        bear.Act("speak_3");  MinorEffect("draw2_effect_vertigo01");  CloseUpOf(kPilot);
                                                                                              co_await Seconds(1.7);
    WholeStage();  Voice("draw2_vertigo_vark03");                                             co_await Seconds(2.067);
    Hide(bg1Trans);  bear.Leave();  Show(bg2Trans);  hero.Enter(350, -1030, 1);
        hero.Act("dang2");  co_await Repeat("draw2_effect_sleep07", 6, 0.577f);               co_await Seconds(0.538);
    Hide(bg2Trans);  hero.Leave();  Show(bg1Trans);  bear.Enter(0, -470, 0.8f);
        // "gz" is played once and covers the waits up to the next cut: 3 + 4 × 0.195 + 1.928 +
        // 1.959 = 7.667 seconds.
        bear.Act("gz");  MinorEffect("draw2_effect_vertigo01");                               co_await Seconds(3);
    co_await Repeat("draw2_effect_vertigo05", 4, 0.195f);                                     co_await Seconds(1.928);
    MinorEffect("draw2_effect_vertigo06");                                                    co_await Seconds(1.959);
    // The sky goes but `bear` stays: he leaves only after the hay's first second, so "gz" runs
    // across the cut. An earlier Leave would take him away before the hit.
    Hide(bg1Trans);  Show(bg2Trans, haySkele);  Plays(haySkele, "hit");                       co_await Seconds(1);
    bear.Leave();  Show(dvrHeadSkele);  Plays(dvrHeadSkele, "speak");
        VoiceOf("mvp", "draw2_mvp_vark03");  MinorEffect("draw2_effect_mvp06");               co_await Seconds(3.633);
    // The hero can enter again because `hero` left at the last cut to the sky. This close-up is
    // still on when End shows the result.
    Hide(dvrHeadSkele, haySkele);  hero.Enter(385, -1030, 1);  CloseUpOf({150, -320, 920, 1779});
        hero.ActThen("speak_1", "end");  VoiceOf("mvp", "draw2_mvp_lumo03");                  co_await Seconds(6.567);
    End({170, -440, 0});
}
// clang-format on

} // namespace Zelto::DrawRENK
