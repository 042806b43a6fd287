#include "games/animalmath/kit/speaker_button.h"

#include "engine/widgets/button.h"

namespace AnimalMath {

namespace {

constexpr double kSecondsInMind = 8;

} // namespace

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

void SpeakerButton::Remind()
{
    if (mSaid != Sentence() || Clock::GameTime() > mSaidAt + kSecondsInMind)
        Press();
}

void SpeakerButton::Say()
{
    mSaid = Sentence();
    mSaidAt = Clock::GameTime();
    Voice(mSaid);
    Talk();
}

void SpeakerButton::Talk()
{
    Plays(Get<Puppet>(), "play", Looping);
    mRest.Stop();
    mRest = After(seconds, [this] { Plays(Get<Puppet>(), "std", Looping); });
}

} // namespace AnimalMath
