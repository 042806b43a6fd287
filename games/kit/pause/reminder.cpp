#include "games/kit/pause/reminder.h"

#include "engine/input/finger.h"
#include "engine/widgets/button.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {

COMPONENT(Reminder);

void Reminder::OnShown()
{
    sShown.push_back(this);
    const DubAudioPlayer* const speaker = DubAudioPlayer::Get();
    mLinesBefore = speaker ? speaker->LineCount() : 0;
}

void Reminder::OnFrame()
{
    // The newest listens for all.
    if (!mPatience.IsNearlyOver(sShown.back() == this))
        return;
    if (const Reminder* speaker = Speaker()) {
        Patience::EndSilence();
        speaker->Speak();
    }
}

/// What can be tapped lies on top, whenever it was shown.
const Reminder* Reminder::Speaker()
{
    const Reminder *page = nullptr, *button = nullptr;
    for (const Reminder* reminder : sShown)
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

} // namespace Zelto
