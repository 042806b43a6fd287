/*
 * Compares the sentence said last with the one the table calls for now, and speaks again when they
 * differ, when an answer is due or when patience runs out. OnFrame decides this and passes the
 * speaking on to a task, kept in mRepeat; Say chooses the words at the last moment and notes them
 * with their time. Hiding the button forgets all of that, so a panel that comes back starts
 * afresh.
 */
#include "games/animalmath/kit/speaker_button.h"

#include "engine/widgets/button.h"

namespace AnimalMath {

namespace {

// Within this time the same words count as only just heard.
constexpr double kSecondsInMind = 8;
/// What turns out to be false so soon, or at the first look, is cut. Later it is heard out.
constexpr float kSecondsToCut = 1;

} // namespace

COMPONENT(SpeakerButton);

void SpeakerButton::OnCreated()
{
    Get<Button>()->onClick.Add({this, [this] {
                                    if (!AudioManager::GetInstance()->IsDubAudioPlaying())
                                        Repeat();
                                }});
}

void SpeakerButton::OnHidden()
{
    if (sentenceForTable && !mSaid.empty())
        Retract(mSaid); // Or a pause would have it repeated.
    mSaid.clear();
    mSaidAt = 0;
    mHasAsked = mIsAnswerDue = false;
}

void SpeakerButton::OnFrame()
{
    // Time stands still in a pause. Emptying mSaid makes this happen once per pause, and
    // mIsAnswerDue brings the sentence back afterwards.
    if (Clock::TimeScale() == 0) {
        if (sentenceForTable && !mSaid.empty()) { // After a pause it is chosen anew.
            Retract(std::exchange(mSaid, ""));
            mSaidAt = 0;
            mIsAnswerDue = true;
        }
        return;
    }
    const bool hasJustBegun = mFirstLook.IsRunning(), isSpeaking = AudioManager::GetInstance()->IsDubAudioPlaying();
    // Counts only for `voice` itself, and only once the first look is over and no voice is heard,
    // so a sentence cut short early is not taken as asked.
    mHasAsked |= mSaid == voice && !hasJustBegun && !isSpeaking;
    const bool isOutdated = !mSaid.empty() && mSaid != Sentence();
    if (isOutdated && hasJustBegun) // It was so from the start.
        Retract(mSaid);
    if (mPatience.IsNearlyOver(true))
        mRepeat = Start(AnimalMathService::AskAfterRest({this, &SpeakerButton::Repeat}));
    else if (IsAnswerDue() && !isSpeaking && !mRepeat.IsRunning())
        mRepeat = Start(AnimalMathService::AskAfterRest({this, [this] {
                                                             // Checked again, since the cards may have changed
                                                             // while the task waited.
                                                             if (IsAnswerDue())
                                                                 Say();
                                                         }}));
}

bool SpeakerButton::IsAnswerDue() const
{
    const std::string sentence = Sentence();
    // Changed words are due at once, the same words only when an answer was asked for and the time
    // is up: said at 20 s, they wait until after 28 s.
    const bool isOutdated = !mSaid.empty() && mSaid != sentence;
    const bool isForgotten = Clock::GameTime() > mSaidAt + kSecondsInMind;
    return !sentence.empty() && (isOutdated || (mIsAnswerDue && isForgotten));
}

void SpeakerButton::Begin()
{
    if (mSaid.empty() || mSaid != Sentence() || Clock::GameTime() > mSaidAt + kSecondsInMind)
        Say();
}

void SpeakerButton::Repeat()
{
    mHasAsked = false;
    Say();
}

void SpeakerButton::Say()
{
    // Cleared even when there turns out to be nothing to say, so the request does not linger.
    mIsAnswerDue = false;
    const std::string sentence = Sentence();
    if (sentence.empty())
        return;
    mRepeat.Stop();
    mSaid = sentence;
    mSaidAt = Clock::GameTime();
    Zelto::Patience::EndSilence();
    Voice(mSaid);
    mFirstLook = Start(AnimalMathService::LookAgain(kSecondsToCut));
    Talk();
}

void SpeakerButton::Talk()
{
    Plays(Get<Puppet>(), "play", Looping);
    // Otherwise the rest of an earlier sentence would end this movement too soon.
    mRest.Stop();
    mRest = After(seconds, [this] { Plays(Get<Puppet>(), "std", Looping); });
}

} // namespace AnimalMath
