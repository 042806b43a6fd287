#include "games/animalmath/kit/speaker_button.h"

#include "engine/widgets/button.h"

namespace AnimalMath {

COMPONENT(SpeakerButton);

void SpeakerButton::OnCreated()
{
    Get<Button>()->onClick.Add({this, &SpeakerButton::Press});
}

void SpeakerButton::OnFrame()
{
    if (mPatience.IsOver())
        Say();
}

void SpeakerButton::Press()
{
    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
        Say();
}

void SpeakerButton::Say()
{
    Voice(correction.empty() ? voice : correction);
    Talk();
}

void SpeakerButton::Talk()
{
    Plays(Get<Puppet>(), "play", Looping);
    mRest.Stop();
    mRest = After(seconds, [this] { Plays(Get<Puppet>(), "std", Looping); });
}

} // namespace AnimalMath
