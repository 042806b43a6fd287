/*
 * Each Story is a script in time: the left side starts animations, tweens and sounds, and the
 * Seconds at the right hold the next step back. Nothing that is started is itself waited for, so a
 * long tween runs on through later steps, and a changed wait shifts all that follows against the
 * tweens and the timeline. When a Story returns, the base class sends `playFinish`. In three of
 * the plots an OnFrame also hides, frame by frame, the groups that have slid off the stage.
 */
#include "games/kit/plots/plots.h"

#include "engine/ui/image.h"
#include "foundation/motion/image_effects.h"
#include "games/kit/plots/plot_heart_controller.h"

namespace Zelto {
namespace {

constexpr float kStageReach = 1230; // To each side. Beyond it a figure is not drawn.
constexpr float kHeartScale = 210;
/// What the villager's bubble shows of the second game. The four games take turns from level to level.
constexpr const char* kRiddles[] = {"dots", "pair", "colours", "painting"};
constexpr Shake kCageRattle{.strength = {10, 10, 10}, .vibrato = 10, .randomness = 180};

bool IsOnStage(const Ref<Object>& group)
{
    // The edge still counts: a group at 1230 is shown, one at -1231 is not.
    return std::abs(group->LocalPosition().x) <= kStageReach;
}

/// Runs a little too far, and comes back.
Sequence Overshoot(Tween there, Tween back)
{
    // The second tween starts when the first has ended, so an OnComplete on the result waits for
    // both.
    return Sequence().Append(there).Append(back);
}

} // namespace

COMPONENT(PlotMap);
COMPONENT(PlotEnter);
COMPONENT(PlotFindStart);
COMPONENT(PlotFindEnd);
COMPONENT(PlotLineEnd);
COMPONENT(TownTrap);
COMPONENT(PlotFinishBook);
COMPONENT(PlotFinishAllBook);
COMPONENT(PlotNumber);
COMPONENT(PlotAlphabet);

void PlotFindStart::OnFrame()
{
    // This sets the groups' active state in each frame, so a step that hid a whole group would be
    // overruled. Story hides only figures within them.
    for (const Ref<Object>& group : {guaiDao, cunmin, tanzhang})
        group->SetActive(IsOnStage(group));
}

void PlotFindEnd::OnFrame()
{
    // Scale 0 hides a group but leaves it active. A scale tween on one of these groups would be
    // overwritten here.
    for (const Ref<Object>& group : {guaiDao, cunmin, tanzhang})
        group->SetScale(IsOnStage(group) ? 1 : 0);
}

void PlotLineEnd::OnFrame()
{
    // Unlike PlotFindEnd this must not touch the scale, because Story shrinks `guaiDao` to 0.7.
    for (const Ref<Object>& group : {guaiDao, cunmin, tanzhang})
        group->SetActive(IsOnStage(group));
}

void PlotLineEnd::DropCage(Ref<Object> longzi)
{
    const auto land = [this, longzi] {
        MinorEffect("Au#_HL_39_1");
        Hide(guaiDao->Get("Shader"));
        ShakeAngles(longzi, 0.2f, kCageRattle);
    };
    // Returns at once, and `land` runs when the fall is over. Story moves the cage again one
    // second after the call, so the fall and the rattle have to fit into that second.
    TweenLocalY(longzi, -694, 0.2f).OnComplete({this, land});
}

void TownTrap::OnCreated()
{
    // Without the book's function, or with town 0, the image stays as the template has it. Town 3
    // loads "App/Plots/trap3".
    if (const int town = PlotAnimations::sTown ? PlotAnimations::sTown() : 0)
        Get<Image>()->SetLoaded(LoadSprite(fmt::format("App/Plots/trap{}", town)));
}

// clang-format off
Routine PlotMap::Story()
{
    mask->Get<ImageAlpha>()->Play(0, 1, 0.2);                                             co_await Seconds(0.2);
    // The timeline starts here and the steps below run beside it on waits of their own, 29.7
    // seconds in all, so a change to one has to be matched in the other.
    ShowChosenThief();  StartTimeline();  Hide(cat, cemian);                              co_await Seconds(4);
    Show(cemian);                                                                         co_await Seconds(2);
    // The group's first child is no figure, so thief 0 is child 1.
    Hide(guaiDao->Child(guaiDaoID + 1));  Plays(cemian, "bianzoubiankan1", Looping);      co_await Seconds(1.3);
    Plays(cemian, "bianzoubiankan2", Looping);                                            co_await Seconds(1);
    ShowCat();  Plays(cat, "guancha", Looping);                                           co_await Seconds(3);
    Plays(cat, "tingyaoban");                                                             co_await Seconds(1.4);
    // The body loops on its own track and the mouth joins a second later, so it moves for 14 of
    // these 15 seconds.
    Plays(cat, "tingyaoban2", Looping);  TalkAfter(1, "shuohua2");                        co_await Seconds(15);
    StopTalking();                                                                        co_await Seconds(2);
}

Routine PlotEnter::Story()
{
    const Action lighten{this, [this] { mask->Get<ImageAlpha>()->Play(1, 0, 0.2); }};
    StartTimeline();  ShowSideCat();  Plays(cemian, "bianzoubiankan1", Looping);          co_await Seconds(4);
    Plays(cemian, "bianzoubiankan2", Looping);                                            co_await Seconds(0.5);
    ShowCat();  Plays(cat, "shuohua", Looping);                                           co_await Seconds(3.5);
    // Swells for 0.2 seconds and shrinks to nothing in 0.4. Then `lighten` fades the mask in 0.2,
    // so all is done 0.8 seconds into this last wait of 1.
    Overshoot(TweenScale(tanzhang, 1.2, 0.2), TweenScale(tanzhang, 0, 0.4))
        .OnComplete(lighten);                                                             co_await Seconds(1);
}

Routine PlotFindStart::Story()
{
    // ShowChosenVillager also sets `villager`, which the steps below animate, so it has to come
    // first.
    ShowChosenThief();  ShowChosenVillager();  Hide(cat);
        // The slide lasts 8 seconds and runs on under the next steps. OnFrame takes the thief away
        // as soon as he passes -1230, well before -2000.
        TweenLocalX(guaiDao, -2000, 8);  MinorEffect("Au#_HL_13");                        co_await Seconds(1);
    Voice("Au_IP2_5");                                                                    co_await Seconds(3);
    // The walk takes 2 seconds but the wait is 1.3, so the villager is still moving for 0.7
    // seconds as the next voice starts.
    Plays(villager, "ZL", Looping);  TweenLocalX(cunmin, -306, 2);
        MinorEffect("Au#_HL_19");                                                         co_await Seconds(1.3);
    Voice("Au_IP3_1");  Plays(villager, "SH", Looping);                                   co_await Seconds(1.8);
    // The same animation again without Looping, so that it plays out once.
    Plays(villager, "SH");                                                                co_await Seconds(1.3);
    Plays(villager, "DJ", Looping);  ShowSideCat();  TweenLocalX(tanzhang, 331, 2);
        MinorEffect("Au#_HL_15");                                                         co_await Seconds(2);
    Plays(cemian, "bianzoubiankan4", Looping);  Voice("Au_IP1_6");                        co_await Seconds(0.3);
                                                                                          co_await Seconds(1.3);
    Plays(cemian, "bianzoubiankan2", Looping);  Plays(villager, "SH", Looping);
        // The step lasts as long as SetPlotAudioName said. If that was not called the time is 0,
        // and the story goes straight on.
        Plays(Get<Puppet>("Tale"), "loss");  BookVoice(plotAudio1);                       co_await Seconds(plotAudio1Duration);
    Plays(villager, "DJ", Looping);  Plays(cemian, "bianzoubiankan4", Looping);
        Voice("Au_IP1_7");                                                                co_await Seconds(0.7);
    ShowCat();  Plays(cat, "shuohua", Looping);  Voice("Au_IP1_8");                       co_await Seconds(2.7);
    StopTalking();  Plays(cat, "daiji", Looping);                                         co_await Seconds(1);
}

Routine PlotFindEnd::Story()
{
    ShowChosenThief();  ShowChosenVillager();  ShowCat();  TweenLocalX(tanzhang, 0, 0.5); co_await Seconds(0.5);
    // The first name is looked up in the detective book, the second below is played as a clip.
    // PlotLineEnd has them the other way round, and PlotFinishBook plays both as clips.
    Plays(cat, "shuohua", Looping);  BookVoice(plotAudio1);                               co_await Seconds(plotAudio1Duration);
    // The timeline starts only after the first voice, so it begins later when `plotAudio1Duration`
    // is longer.
    Plays(cat, "daiji", Looping);  StartTimeline();  Plays(villager, "ZL", Looping);      co_await Seconds(4);
    ShowSideCat();  Plays(cemian, "bianzoubiankan2", Looping);
        // The villager's number picks the riddle: villager 6 gives 6 % 4 = 2, "colours".
        Plays(Get<Puppet>("Tale"), kRiddles[cunMinID % std::size(kRiddles)]);
        Plays(villager, "SH", Looping);  Voice(plotAudio2);                               co_await Seconds(plotAudio2Duration);
    Plays(villager, "DJ", Looping);  Plays(cemian, "bianzoubiankan4", Looping);
        Voice("Au_IP1_16");                                                               co_await Seconds(2.6);
    ShowCat();  Plays(cat, "shuohua", Looping);  Voice("Au_IP1_17");                      co_await Seconds(2);
    StopTalking();
}

Routine PlotLineEnd::Story()
{
    const Ref<Object> longzi = Get("LongZi"), heart = cunmin->Get("Heart");
    const Ref<Puppet> thief = guaiDao->Get<Puppet>(std::to_string(guaiDaoID));
    // The chosen thief has two figures here: for number 3 they are "3", and "3_c" for his
    // entrance.
    const Ref<Object> firstLook = guaiDao->Get(std::to_string(guaiDaoID) + "_c");
    // Runs when the entrance tween ends, a second into the next step, and so holds its own copies
    // of the references.
    const Action gloat{this, [=] { Hide(firstLook);  Show(thief);  Voice("Au_IP2_1"); }};
    const Action cheer{this, [this] { Plays(cat, "jiayou"); }};
    // Clears the stage of all figures before the chosen one is shown. ShowChosenThief would not
    // do, as it reaches only the first six figures.
    for (int place = 1; place < guaiDao->ChildCount(); ++place)
        Hide(guaiDao->Child(place));

    Hide(heart, cemian);  ShowChosenVillager();  Show(firstLook);
        // The run takes 0.8 + 0.2 seconds and then `gloat` swaps the figures. Of the 2.5 seconds
        // waited, 1.5 are left for his voice before the cage falls.
        Overshoot(TweenLocalX(guaiDao, 100, 0.8), TweenLocalX(guaiDao, 0, 0.2))
        .OnComplete(gloat);                                                               co_await Seconds(2);
                                                                                          co_await Seconds(0.5);
    Plays(thief, "KQ", Looping);  Voice("Au_IP2_3");  DropCage(longzi);                   co_await Seconds(1);
    // Thief and cage shrink and rise over the same 2 seconds; with different times they would
    // drift apart.
    TweenScale(guaiDao, 0.7, 2);  TweenLocalY(guaiDao, 658, 2);
        TweenScale(longzi, 0.7, 2);  TweenLocalY(longzi, 167, 2);                         co_await Seconds(2);
    // `cheer` comes after 0.6 seconds, which leaves its animation 1.7 before the cat starts to
    // speak.
    Overshoot(TweenLocalX(tanzhang, -277, 0.4), TweenLocalX(tanzhang, -227, 0.2))
        .OnComplete(cheer);                                                               co_await Seconds(2.3);
    Plays(cat, "shuohua", Looping);  Voice(plotAudio1);                                   co_await Seconds(plotAudio1Duration);
    Plays(cat, "daiji", Looping);  TweenLocalX(cunmin, 363.9, 0.6);                       co_await Seconds(0.5);
    Plays(villager, "SH", Looping);  BookVoice(plotAudio2);                               co_await Seconds(plotAudio2Duration);
    Plays(villager, "HH", Looping);  Plays(cat, "shuohua", Looping);  Voice("Au_IP1_20"); co_await Seconds(3.2);
    Plays(cat, "daiji", Looping);  MinorEffect("Au#_HL_42");
        // The heart is fully grown after 0.8 seconds, within this wait of 1, so no tween still
        // changes its scale when it is moved below.
        Show(heart);  TweenScale(heart, kHeartScale, 0.8);                                co_await Seconds(1);
    // The heart must leave `cunmin` before Story ends, since a handler of `playFinish` may change
    // the scene and the heart would go with it. Its scale is set again after the move, so that it
    // is right under the new parent.
    heart->Get<PlotHeartController>()->CoverSceneChange();  heart->SetScale(kHeartScale); co_await Seconds(0.1);
}

Routine PlotFinishBook::Story()
{
    // The run lasts 3 + 1 seconds, and the two waits of 2.3 seconds let it end before the thief is
    // moved again.
    Overshoot(TweenLocalX(guaiDao, 400, 3), TweenLocalX(guaiDao, 0, 1));
        Voice("Au_IP2_3");                                                                co_await Seconds(2.3);
    Voice("Au_IP2_3");                                                                    co_await Seconds(2.3);
    TweenScale(mask, 1, 2);  TweenScale(guaiDao, 0.8, 2);  TweenLocalY(guaiDao, 560, 2);
        // The slowest of these tweens takes 4 seconds, so the picture rests for the last 2.
        TweenLocalX(cunmin->Get("Left"), 0, 4);  TweenLocalX(cunmin->Get("Right"), 0, 4); co_await Seconds(6);
    TweenScale(mask, 5, 2);  Plays(cat, "daiji", Looping);  MinorEffect("Au#_HL_37");
        Overshoot(TweenLocalY(tanzhang, -460, 0.4), TweenLocalY(tanzhang, -680, 0.4));    co_await Seconds(1);
    Plays(cat, "tingyaoban");                                                             co_await Seconds(1);
    Plays(cat, "paishouhuaquan");  Voice(plotAudio1);                                     co_await Seconds(3);
    // The voice was started 3 seconds ago and the mouth begins after one more. The full duration
    // is waited only then, so with a duration of 10, StopTalking comes 14 seconds after the voice
    // was started.
    Plays(cat, "tingyaoban2", Looping);  TalkAfter(1, "shuohua2");                        co_await Seconds(1);
                                                                                          co_await Seconds(plotAudio1Duration);
    StopTalking();  Plays(cat, "taochufangdajing");                                       co_await Seconds(1.8);
    Plays(cat, "shuohua", Looping);  Voice(plotAudio2);                                   co_await Seconds(plotAudio2Duration);
    Plays(cat, "daiji", Looping);  Voice("Au_IP3_5");
        // The loop closes before the wait, so the guests start together and the 6 seconds pass
        // once, not once for each guest.
        for (const Ref<Puppet>& guest : cunmins) { Plays(guest, "HH", Looping); }         co_await Seconds(6);
}

Routine PlotFinishAllBook::Story()
{
    ShowCat();  Plays(cat, "jiangbei_kaixin", Looping);  Voice("Au_IP1_23");              co_await Seconds(8.3);
    // Plays once between two loops. The second loop starts after 1.7 seconds, whether or not this
    // has ended.
    Plays(cat, "jiangbei1");  Voice("Au_IP1_24");                                         co_await Seconds(1.7);
    Plays(cat, "jiangbei2", Looping);                                                     co_await Seconds(3.5);
}

Routine PlotNumber::Story()
{
    StartTimeline();  ShowCat();  Plays(cat, "daiji_yufu", Looping);                      co_await Seconds(1.4);
    Plays(cat, "daiji_yufudianyu1");                                                      co_await Seconds(2);
    Plays(cat, "daiji_yufudianyu3");                                                      co_await Seconds(2.5);
    // With a delay of 0 the mouth starts at once, on its own track over the looping body, and has
    // to be stopped after the 19 seconds.
    Plays(cat, "daiji_yufu", Looping);  TalkAfter(0, "shuohua_yufu");                     co_await Seconds(19);
    StopTalking();
}

Routine PlotAlphabet::Story()
{
    StartTimeline();  ShowCat();  Plays(cat, "daiji_nongfu2", Looping);
        TalkAfter(0, "shuohua_nongfu");                                                   co_await Seconds(2.9);
    // Starts the body's loop again, while the mouth's track goes on until StopTalking, 23.9
    // seconds after it began.
    Plays(cat, "daiji_nongfu2", Looping);                                                 co_await Seconds(21);
    StopTalking();
}
// clang-format on

} // namespace Zelto
