/*
 * Reminders that are shown stand in one static list, whose order decides who may speak. Those that
 * repeat listen each frame for the line to keep, while only the last in the list lets its patience
 * run. When that is over it picks the speaker, which may be another reminder, and notes the number
 * of the spoken line. By that number the words can be cut once the speaker loses its turn.
 */
#include "games/kit/pause/reminder.h"

#include "engine/input/finger.h"
#include "engine/motion/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {
namespace {

constexpr float kGlideSeconds = 1;

int LinesSoFar()
{
    const DubAudioPlayer* const speaker = DubAudioPlayer::Get();
    return speaker ? speaker->LineCount() : 0;
}

} // namespace

COMPONENT(Reminder);

void Reminder::OnShown()
{
    // A page may show what covers it before this step reaches it.
    const auto liesInside = [this](const Reminder* shown) {
        return std::ranges::count(shown->object().AllInAncestors<Reminder>(), this, &Ref<Reminder>::get) > 0;
    };
    // Goes in before the first reminder that lies inside this one, else at the end. If a button
    // was shown before its page, the list still reads page, button.
    sShown.insert(std::ranges::find_if(sShown, liesInside), this);
    // A hand on this page ignores lines up to this count.
    mLinesBefore = LinesSoFar();
}

void Reminder::OnHidden()
{
    std::erase(sShown, this);
    if (sSpeaker == this)
        FallSilent();
}

void Reminder::OnFrame()
{
    if (repeats)
        Listen();
    // The newest listens for all.
    const bool isNewest = sShown.back() == this;
    // The choice is made anew in each frame, so a covered page or a button that can't be tapped
    // loses its turn here.
    if (isNewest && sSpeaker && sSpeaker != Speaker())
        FallSilent();
    // For all but the newest this sets the waiting back to zero, so one that becomes the newest
    // starts its least wait afresh.
    if (!mPatience.IsNearlyOver(isNewest))
        return;
    if (Reminder* speaker = Speaker()) {
        // IsNearlyOver leaves the silence running, so it has to be ended here.
        Patience::EndSilence();
        speaker->onSpeaking.SendGuarded();
        if (!speaker->Find<ScrollView>()) // It may point at something on a map.
            ComeBackTo({&speaker->object()});
        speaker->Speak();
        sSpeaker = speaker;
        sSpokenLine = LinesSoFar();
    }
}

void Reminder::FallSilent()
{
    sSpeaker = nullptr;
    DubAudioPlayer* const voice = DubAudioPlayer::Get();
    // A higher count means that somebody else has spoken since, and that line must go on.
    if (voice && voice->IsPlaying() && voice->LineCount() == sSpokenLine)
        voice->Stop();
}

/// What can be tapped lies on top, whenever it was shown.
Reminder* Reminder::Speaker()
{
    Reminder *page = nullptr, *button = nullptr;
    // Later entries replace earlier ones, so the last page and the last tappable button remain,
    // and the button wins.
    for (Reminder* reminder : sShown)
        if (!reminder->Find<Button>())
            page = reminder;
        else if (!Finger::WhyNotTappable(&reminder->object()))
            button = reminder;
    return button ? button : page;
}

/// The line may be cut by whatever comes between, and is remembered for that. Those of a page that lay over this one,
/// and a reminder's own, are not meant.
void Reminder::Listen()
{
    const int lines = LinesSoFar();
    const auto isPage = [](const Reminder* shown) { return !shown->Find<Button>(); };
    if (std::any_of(std::ranges::find(sShown, this) + 1, sShown.end(), isPage)) {
        mForeignLines = lines;
        return;
    }
    const Ref<Reminder> page = PageBelow();
    if (lines == sSpokenLine || lines <= std::max(mForeignLines, page ? page->mLinesBefore : 0))
        return;
    // The count is above zero here, and without a player it would be zero, so Get() is not null.
    if (const std::string_view line = DubAudioPlayer::Get()->LastLine(); !line.empty())
        mLine = line;
}

Ref<Reminder> Reminder::PageBelow() const
{
    // The search starts at the parent, or it could find this reminder itself.
    const Ref<Object> above = object().Parent();
    return above ? above->FindInAncestors<Reminder>() : Ref<Reminder>();
}

void Reminder::Speak() const
{
    DubAudioPlayer* const speaker = DubAudioPlayer::Get();
    if (!speaker)
        return;
    // The kept line goes before the clip. With neither, the page speaks by the same rules, and may
    // pass it on to a page further up.
    if (!mLine.empty())
        speaker->Play(mLine, {});
    else if (!voice.empty())
        speaker->Play(ClipUrlOf(voice), {});
    else if (const Ref<Reminder> page = PageBelow(); repeats && page)
        page->Speak();
}

void Reminder::ComeBackTo(const std::vector<Ref<Object>>& parts)
{
    if (parts.empty())
        return;
    const Ref<ScrollView> view = parts.front()->FindInAncestors<ScrollView>();
    if (!view)
        return;
    const auto distance = [view](const Ref<Object>& part) { return Length(view->WayTo(*part)); };
    const Vec2 way = view->WayTo(*std::ranges::min(parts, {}, distance)), window = view->object().Size();
    // In a window 900 wide, a part up to 300 away leaves the view where it is.
    if (std::abs(way.x) > window.x / 3 || std::abs(way.y) > window.y / 3)
        TweenAnchoredPosition(view->content, view->content->AnchoredPosition() + way, kGlideSeconds);
}

} // namespace Zelto
