/*
 * Play starts two routines: one runs the derived class's Story to its end, the other waits for a
 * touch that may cut it short, and both finish by sending `playFinish`. In between, the helpers
 * show figures and move the cat's mouth for the stories, while Perform lets the timeline start
 * voices, effects and animations. Play stores the chosen ids before anything runs, and the helpers
 * that pick a thief or villager depend on them.
 */
#include "games/kit/plots/plot_animations.h"

#include "engine/animation/state_player.h"
#include "engine/input/input.h"

namespace Zelto {
namespace {

constexpr float kSkipLabelDelay = 2;
constexpr int kTalkingTrack = 1;

/// The group's first child is no figure.
void ShowOnly(Object& group, int chosen, int count)
{
    // `chosen` counts from 0, so thief 5 is child 6, and the group needs `count` + 1 children.
    for (int i = 0; i < count; ++i)
        group.Child(i + 1)->SetActive(i == chosen);
}

} // namespace

void PlotAnimations::OnCreated()
{
    cat = Get<Puppet>("TanZhang/Cat");
    cemian = Find<Puppet>("TanZhang/CatCemian");
    tanzhang = Get("TanZhang");
    guaiDao = Find("GuaiDao");
    cunmin = Find("CunMin");
    mask = Find("Mask");
}

void PlotAnimations::SetPlotAudioName(std::string audio1, float time1, std::string audio2, float time2)
{
    plotAudio1 = std::move(audio1);
    plotAudio1Duration = time1;
    plotAudio2 = std::move(audio2);
    plotAudio2Duration = time2;
}

void PlotAnimations::Play(int cunminId, int guaidaoId, bool end)
{
    cunMinID = cunminId;
    guaiDaoID = guaidaoId;
    isEnd = end;
    // The lambda reads `isEnd` when the delay is over, not now.
    WaitMoment(kSkipLabelDelay, [this] { Get("Skip")->SetActive(isEnd); });
    Start(SkipOnTouch());
    Start(PlayToTheEnd());
}

Routine PlotAnimations::PlayToTheEnd()
{
    co_await Story();
    playFinish.SendGuarded();
}

Routine PlotAnimations::SkipOnTouch()
{
    // If `isEnd` is false this simply goes on waiting, and touches do nothing.
    co_await Until([this] { return isEnd && Input::HasTouchBegun(); });
    isEnd = false;
    StopVoice();
    // Ends PlayToTheEnd as well, which would otherwise send `playFinish` a second time.
    StopTasks();
    playFinish.SendGuarded();
}

bool PlotAnimations::Perform(std::string_view operation)
{
    const size_t slash = operation.find('/');
    // "voice/Au_IP2_5" gives "voice" and "Au_IP2_5". Without a slash, npos + 1 wraps to 0, and the
    // name is the whole text.
    const std::string_view verb = operation.substr(0, slash), name = operation.substr(slash + 1);
    if (verb == "voice")
        Voice(name);
    else if (verb == "effect")
        MinorEffect(name);
    else if (verb == "film")
        Plays(Get<Puppet>("Film"), name);
    else if (verb == "thief")
        Plays(guaiDao->Child(guaiDaoID + 1)->Get<Puppet>(), name, Looping);
    else
        return false;
    return true;
}

void PlotAnimations::StartTimeline() const
{
    Get<StatePlayer>()->Play();
}

void PlotAnimations::ShowCat() const
{
    Show(cat);
    Hide(cemian);
}

void PlotAnimations::ShowSideCat() const
{
    Hide(cat);
    Show(cemian);
}

void PlotAnimations::ShowChosenThief() const
{
    ShowOnly(*guaiDao, guaiDaoID, kThieves);
}

void PlotAnimations::ShowChosenVillager()
{
    ShowOnly(*cunmin, cunMinID, kVillagers);
    // The puppet is found by its name, "0" to "11", but ShowOnly goes by place, so the children
    // must stand in the order of their names.
    villager = cunmin->Get<Puppet>(std::to_string(cunMinID));
}

void PlotAnimations::BookVoice(const std::string& name) const
{
    // Without the book's function or a name, VoiceFromFile is given no file.
    VoiceFromFile(sFileInBook && !name.empty() ? sFileInBook(name) : std::nullopt);
}

void PlotAnimations::TalkAfter(float seconds, std::string animation)
{
    // The mouth has a track of its own, so it loops on until StopTalking clears it.
    const auto talk = [this, animation] { cat->Loop(animation, kTalkingTrack); };
    if (seconds > 0)
        After(seconds, talk);
    else
        talk();
}

void PlotAnimations::StopTalking() const
{
    cat->Clear(kTalkingTrack);
}

} // namespace Zelto
