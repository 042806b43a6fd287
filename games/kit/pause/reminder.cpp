#include "games/kit/pause/reminder.h"

#include "engine/input/finger.h"
#include "engine/motion/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {
namespace {

constexpr float kGlideSeconds = 1;

} // namespace

COMPONENT(Reminder);

void Reminder::OnShown()
{
    // A page may show what covers it before this step reaches it.
    const auto liesInside = [this](const Reminder* shown) {
        return std::ranges::count(shown->object().AllInAncestors<Reminder>(), this, &Ref<Reminder>::get) > 0;
    };
    sShown.insert(std::ranges::find_if(sShown, liesInside), this);
    const DubAudioPlayer* const speaker = DubAudioPlayer::Get();
    mLinesBefore = speaker ? speaker->LineCount() : 0;
}

void Reminder::OnHidden()
{
    std::erase(sShown, this);
    if (sSpeaker == this)
        FallSilent();
}

void Reminder::OnFrame()
{
    // The newest listens for all.
    const bool isNewest = sShown.back() == this;
    if (isNewest && sSpeaker && sSpeaker != Speaker())
        FallSilent();
    if (!mPatience.IsNearlyOver(isNewest))
        return;
    if (Reminder* speaker = Speaker()) {
        Patience::EndSilence();
        speaker->onSpeaking.SendGuarded();
        speaker->Speak();
        sSpeaker = speaker;
        sSpokenLine = DubAudioPlayer::Get() ? DubAudioPlayer::Get()->LineCount() : 0;
    }
}

void Reminder::FallSilent()
{
    sSpeaker = nullptr;
    DubAudioPlayer* const voice = DubAudioPlayer::Get();
    if (voice && voice->IsPlaying() && voice->LineCount() == sSpokenLine)
        voice->Stop();
}

/// What can be tapped lies on top, whenever it was shown.
Reminder* Reminder::Speaker()
{
    Reminder *page = nullptr, *button = nullptr;
    for (Reminder* reminder : sShown)
        if (!reminder->Find<Button>())
            page = reminder;
        else if (!Finger::WhyNotTappable(&reminder->object()))
            button = reminder;
    return button ? button : page;
}

void Reminder::Speak() const
{
    DubAudioPlayer* const speaker = DubAudioPlayer::Get();
    if (!speaker)
        return;
    const Ref<Object> above = object().Parent();
    const Ref<Reminder> page = above ? above->FindInAncestors<Reminder>() : Ref<Reminder>();
    if (repeats && speaker->SayAgain(page ? page->mLinesBefore : 0))
        return;
    if (!voice.empty())
        speaker->Play(ClipUrlOf(voice), {});
    else if (repeats && page)
        page->Speak();
}

void Reminder::ComeBackTo(const std::vector<Ref<Object>>& parts)
{
    if (parts.empty())
        return;
    const Ref<ScrollView> view = parts.front()->FindInAncestors<ScrollView>();
    const auto distance = [view](const Ref<Object>& part) { return Length(view->WayTo(*part)); };
    const Vec2 way = view->WayTo(*std::ranges::min(parts, {}, distance)), window = view->object().Size();
    if (std::abs(way.x) > window.x / 3 || std::abs(way.y) > window.y / 3)
        TweenAnchoredPosition(view->content, view->content->AnchoredPosition() + way, kGlideSeconds);
}

} // namespace Zelto
