#include "games/kit/pause/reminder.h"

#include "engine/input/finger.h"
#include "engine/widgets/button.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {

COMPONENT(Reminder);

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
    if (speaker && repeats)
        speaker->SayAgain();
    else if (speaker && !voice.empty())
        speaker->Play(ClipUrlOf(voice), {});
}

} // namespace Zelto
