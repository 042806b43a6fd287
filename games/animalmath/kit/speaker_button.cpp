#include "games/animalmath/kit/speaker_button.h"

#include "engine/widgets/button.h"

namespace AnimalMath {

namespace {

constexpr double kSecondsInMind = 8;
/// The camera sees a card so long after it was laid, and a pause has a sentence repeated so long after its end.
constexpr double kSecondsToSee = 1, kSecondsToRepeat = 1;

} // namespace

COMPONENT(SpeakerButton);

void SpeakerButton::OnCreated()
{
    Get<Button>()->onClick.Add({this, [this] {
                                    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
                                        Say();
                                }});
}

void SpeakerButton::OnHidden()
{
    if (sentenceForTable && !mSaid.empty())
        Retract(mSaid); // Or a pause would have it repeated.
    mSaid.clear();
    mSaidAt = 0;
    mIsAnswerDue = false;
}

void SpeakerButton::OnFrame()
{
    const bool isPaused = Clock::TimeScale() == 0;
    if (isPaused)
        mSaidAt = Clock::GameTime() + kSecondsToRepeat;
    const bool isOutdated = !mSaid.empty() && mSaid != Sentence();
    if (isOutdated && Clock::GameTime() < mSaidAt + kSecondsToSee) // It was so from the start.
        Retract(mSaid);
    if (isPaused)
        return;
    const bool isAnswerDue = isOutdated || (mIsAnswerDue && Clock::GameTime() > mSaidAt + kSecondsInMind);
    if ((isAnswerDue && !AudioManager::GetInstance()->IsDubAudioPlaying()) || mPatience.IsNearlyOver(true))
        Say();
}

void SpeakerButton::Say()
{
    mIsAnswerDue = false;
    const std::string sentence = Sentence();
    if (sentence.empty())
        return;
    mSaid = sentence;
    mSaidAt = Clock::GameTime();
    Zelto::Patience::EndSilence();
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
