/*
 * Stages a conjuring show as three plots, coroutines that set poses, voices and framing step by
 * step. OnLoadSkeleton fetches the scenery and one figure, and LoadSkeleFinish takes the audience
 * out of that scenery. The two drawing pages fall between the plots: the first plot ends with
 * PlayTipsVedio, the second with TurnPage and the last with ShowResult. A co_await holds back the
 * next step, while a call without it runs alongside.
 */
#include "games/drawrenk/chained/magic_view.h"

namespace Zelto::DrawRENK {
namespace {

const Draw::Story& kMagic = stories.Add({
    .chapter = 3,
    .level = 1,
    .scene = "MagicRENKGame",
    .drawPage = "26",
    .storyTitle = "魔术变变变",
    .pages = {{GameType::Magic_1, {{"magic/draw2_magic_os02"}, kWatch}},
              {GameType::Magic_2, {{"magic/draw2_magic_os03"}, kWatch}, Turn::Ahead}},
    .voiceFolder = "magic",
    .music = "draw2_bgm_variation",
});

} // namespace

COMPONENT(MagicView);

MagicView::MagicView() : ChainedView(kMagic) {}

Routine MagicView::OnLoadSkeleton()
{
    bg = co_await LoadScenery("magic_bg");
    bzkZSkele = co_await LoadFigure("magic_bzk_z", skele_parent);
}

void MagicView::LoadSkeleFinish()
{
    bg1 = Layer(bg, "bg1");
    // The guests sit below bg1, so they move and scale with it in Wide and Close. The hero hangs
    // from skele_parent and has to be placed separately each time.
    guanzhongSkele.puppets = {Figure(bg1, "seat0/guest"), Figure(bg1, "seat1/guest"), Figure(bg1, "seat2/guest")};
    guanzhongSkele.Act("idle", Looping);
}

void MagicView::Wide() const
{
    Put(bg1, 0, 0, 1);
    Put(bzkZSkele, 0, -660, 1.5f);
}

// The scenery grows by 1.3 against Wide, the hero only from 1.5 to 1.7.
void MagicView::Close() const
{
    Put(bg1, 0, -410, 1.3f);
    Put(bzkZSkele, 0, -1260, 1.7f);
}

void MagicView::Pop()
{
    KitEffect("effcet_foodshow");
}

// clang-format off
Routine MagicView::PlayStartPlot1()
{
    Wide();  Plays(bzkZSkele, "idle_1", Looping);                                 co_await Voice("draw2_magic_os01");
    Plays(bzkZSkele, "speak_1");  CloseUpOf({-25, 217, 1180, 2134}, 1);           co_await Seconds(0.25);
                                                                                  co_await Voice("draw2_magic_lumo01");
    Plays(bzkZSkele, "idle_2", Looping);  StopMinorEffect();  PlayTipsVedio();
}

Routine MagicView::PlayStartPlot2()
{
    // WholeStage drops the close-up that the first plot ended with, before Close frames the pieces
    // themselves.
    WholeStage();  Close();  Plays(bzkZSkele, "speak_2");                         co_await Seconds(0.2);
                                                                                  co_await Voice("draw2_magic_lumo02");
    Plays(bzkZSkele, "speak_9");  CloseUpOf({30, -460, 1240, 1250}, 0.5f);        co_await Seconds(0.7);
    // The voice runs on under fixed waits: the pops come 0.1 and 1.68 seconds after it starts, the
    // effect at 3.2. Retime them together if the recording changes.
    Voice("draw2_magic_lumo03");                                                  co_await Seconds(0.1);
    Pop();                                                                        co_await Seconds(1.58);
    Pop();                                                                        co_await Seconds(1.52);
    Effect("draw2_effect_magic01");                                               co_await Seconds(2.467);
    Plays(bzkZSkele, "speak_4");                                                  co_await Voice("draw2_magic_lumo04");
    Plays(bzkZSkele, "idle_3", Looping);  WholeStage();  Wide();
        Effect("draw2_effect_magic02");  guanzhongSkele.Act("cheer", Looping);    co_await Seconds(1);
    guanzhongSkele.Act("idle", Looping);                                          co_await Seconds(1);
    // The pop is scheduled, not awaited: it comes 0.9 seconds into speak_5, 0.4 after the wait for
    // the voice begins.
    Plays(bzkZSkele, "speak_5");  WaitMoment(0.9f, [] { Pop(); });                co_await Seconds(0.5);
                                                                                  co_await Voice("draw2_magic_lumo05");
    Plays(bzkZSkele, "idle_4");  StopMinorEffect();  TurnPage();
}

Routine MagicView::PlayStartPlot3()
{
    Close();  Plays(bzkZSkele, "speak_6");                                        co_await Voice("draw2_magic_lumo06");
    Plays(bzkZSkele, "speak_7");  WaitMoment(2, [this] { Star(); });              co_await Voice("draw2_magic_lumo07");
    Plays(bzkZSkele, "fly");                                                      co_await Seconds(6);
    // These four tweens end on the very values of Wide, so a change there belongs here too.
    Plays(bzkZSkele, "idle_5");  Grow(bg1, 1, 1);  Glide(bg1, 0, 0, 1);
        Grow(bzkZSkele, 1.5f, 1);  Glide(bzkZSkele, 0, -660, 1);
        Effect("draw2_effect_magic02");  guanzhongSkele.Act("cheer", Looping);    co_await Seconds(1);
    guanzhongSkele.Act("idle", Looping);  Plays(bzkZSkele, "speak_8");            co_await Voice("draw2_magic_lumo08");
    Plays(bzkZSkele, "idle_6", Looping);  CloseUpOf({-20, -330, 1330, 1900}, 1);  co_await Seconds(3);
    ChooseQuestion();  ShowResult(SeenIn(bgTrans, {-210, -196, 0})); // His face.
}
// clang-format on

} // namespace Zelto::DrawRENK
