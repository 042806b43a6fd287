/*
 * Runs a small state machine over what the book service reports. The service's callbacks only
 * store the latest result, motion and finger; OnFrame then settles whether a finger is there, asks
 * NextState where to go and lets Enter play the clip and sound. Both outcome states pause
 * recognition under TAG, and a delayed EndResultEffect lets the machine fall back to IDLE, which
 * lifts the pause. A recognised point reaches the game from that delayed call, not when it is
 * found.
 */
#include "shell/kit/hints/ai_finger_animator.h"

#include "engine/widgets/button.h"
#include "foundation/analytics/event_tracker.h"

namespace Zelto {
namespace {

constexpr char kRestClip[] = "CV_s1";
constexpr char kPointingClip[] = "CV_s2";
constexpr char kSpeedParameter[] = "Speed";
/// This share of the pointing clip repeats while the finger moves.
constexpr float kMovingShare = 1.f / 3;

constexpr char kLookingEffect[] = "Au#_HL_80";
constexpr char kEndEffect[] = "audio32";

} // namespace

COMPONENT(AiFingerAnimator);

void AiFingerAnimator::OnCreated()
{
    mPlayer = Get<StatePlayer>();
    // Each of these needs its matching Remove in OnDestroyed, with the same object and method.
    BookService::AddOnDetectStartedCallback({this, &AiFingerAnimator::OnDetectStarted});
    BookService::AddOnBookCallback({this, &AiFingerAnimator::OnBook});
    BookService::AddOnExceptionCallback({this, &AiFingerAnimator::OnException});
    BookService::AddOnFingerCallback({this, &AiFingerAnimator::OnFinger});
    BookService::AddOnMotionCallback({this, &AiFingerAnimator::OnMotion});
    Get<Button>()->onClick.Add({this, &AiFingerAnimator::OnClick});
}

void AiFingerAnimator::OnDestroyed()
{
    BookService::RemoveOnDetectStartedCallback({this, &AiFingerAnimator::OnDetectStarted});
    BookService::RemoveOnBookCallback({this, &AiFingerAnimator::OnBook});
    BookService::RemoveOnExceptionCallback({this, &AiFingerAnimator::OnException});
    BookService::RemoveOnFingerCallback({this, &AiFingerAnimator::OnFinger});
    BookService::RemoveOnMotionCallback({this, &AiFingerAnimator::OnMotion});
    // Destroyed while an outcome shows, it would otherwise leave its pause behind in the
    // recognition core.
    AiCore::EnableRecognition(TAG);
}

void AiFingerAnimator::OnClick()
{
    EventTracker::SendEvent("detective_click_finger_indicator");
    // A tap during a dub is still counted, but starts no second voice.
    if (!IsDubAudioPlaying())
        PlayDubAudioFromResource("Au_IP1_61");
}

void AiFingerAnimator::Reset()
{
    TakeResult(RECOGNITION_UNKNOWN);
    // With the state at IDLE, an EndResultEffect that is still pending skips the call to the game.
    mState = State::IDLE;
    mIsFingerDetected = mIsResultEffectShowing = false;
    AiCore::EnableRecognition(TAG);
    if (mPlayer) // Under a hidden parent it has never been created.
        mPlayer->PlayFromStart(kRestClip);
}

void AiFingerAnimator::OnDetectStarted()
{
    mResult = RECOGNITION_UNKNOWN;
    // -1 lies outside the page's range of 0 to 1, so it can't be taken for a point.
    mFingerPoint.x = -1;
}

void AiFingerAnimator::OnBook(const BookService::Book& book)
{
    if (mMotionState == MotionState::MOVING) // It is only passing there.
        return;
    if (!book.HasFinger())
        return TakeResult(RECOGNITION_NOT_OK);
    mFingerPoint = {book.fingerXInPage, book.fingerYInPage};
    TakeResult(RECOGNITION_OK);
}

void AiFingerAnimator::TakeResult(int result)
{
    // A result also closes the gesture that led to it: the motion starts over, and the finger must
    // be reported again to count as present.
    mResult = result;
    mMotionState = MotionState::START;
    mFinger.reset();
}

void AiFingerAnimator::OnMotion(MotionState motion)
{
    // START is never stored from here: after POINT it changes nothing, and after anything else it
    // becomes STATIC. So a pointing finger stays pointing until another motion or a result comes.
    if (motion != MotionState::START)
        mMotionState = motion;
    else if (mMotionState != MotionState::POINT)
        mMotionState = MotionState::STATIC;
}

void AiFingerAnimator::OnFrame()
{
    UpdateFingerPresence();
    // At most one change of state is made in a frame, so each state entered gets its sound and
    // clip even if several reports came in between.
    if (const State next = NextState(); next != mState)
        Enter(next);
    else if (mState == State::FINGER_MOVING && mPlayer->NormalizedTime() > kMovingShare)
        mPlayer->PlayFromStart(kPointingClip);
}

void AiFingerAnimator::UpdateFingerPresence()
{
    // While recognition is paused the finger counts as gone at once, without the delay below.
    if (!AiCore::IsRecognitionEnabled()) {
        mIsFingerDetected = false;
    } else if (mFinger) {
        // Short gaps are bridged: the flag holds through 14 frames without a finger and drops in
        // the 15th.
        mFramesWithoutFinger = 0;
        mIsFingerDetected = true;
    } else if (++mFramesWithoutFinger >= NO_FINGER_MAX_DELAY_FRAME) {
        mIsFingerDetected = false;
    }
}

AiFingerAnimator::State AiFingerAnimator::NextState() const
{
    const bool isMoving = mMotionState == MotionState::MOVING;
    switch (mState) {
    case State::IDLE:
        if (mIsFingerDetected && isMoving)
            return State::FINGER_MOVING;
        // At rest only a hit is shown, even without a gesture before it; a miss is passed over.
        return mResult == RECOGNITION_OK ? State::RECOGNITION_OK : mState;
    case State::FINGER_MOVING:
        // After a long frame it comes to rest and is found in one.
        if (mMotionState == MotionState::POINT || mResult == RECOGNITION_OK)
            return State::RECOGNIZING;
        // A lost finger ends this state only while the motion reads MOVING; otherwise it goes on
        // waiting for POINT or a hit.
        return isMoving && !mIsFingerDetected ? State::IDLE : mState;
    case State::RECOGNIZING:
        if (mResult == RECOGNITION_OK)
            return State::RECOGNITION_OK;
        return mResult == RECOGNITION_NOT_OK ? State::RECOGNITION_NOT_OK : mState;
    // An outcome holds until EndResultEffect clears the flag, whatever is reported meanwhile.
    default: return mIsResultEffectShowing ? mState : State::IDLE;
    }
}

void AiFingerAnimator::Enter(State state)
{
    const State previous = std::exchange(mState, state);
    const float length = mPlayer->FirstLength();
    // Read before a new clip starts. From IDLE it is the rest clip that has been running, so none
    // of the pointing clip counts as played.
    const float played = previous == State::IDLE ? 0 : mPlayer->NormalizedTime();
    switch (state) {
    case State::IDLE:
        mIsFingerDetected = false;
        // IDLE is entered either from FINGER_MOVING, which has paused nothing, or from an outcome,
        // whose pause has to be lifted here.
        if (previous == State::FINGER_MOVING)
            PlayMinorEffectAudio(kEndEffect);
        else
            AiCore::EnableRecognition(TAG);
        mPlayer->PlayFromStart(kRestClip);
        break;
    case State::FINGER_MOVING: mPlayer->PlayFromStart(kPointingClip); break;
    case State::RECOGNIZING: PlayMinorEffectAudio(kLookingEffect); break;
    case State::RECOGNITION_OK: // The clip hurries to its end.
        // Waits for what is left at the higher speed: of a length of 3 s with 0.2 played, 3 * 0.8
        // / 6 = 0.4 s.
        StartResultEffect(SPEED_ACCELERATED, length * (1 - played) / SPEED_ACCELERATED);
        // Coming straight from IDLE, it has skipped RECOGNIZING and the sound made there.
        if (previous == State::IDLE)
            PlayMinorEffectAudio(kLookingEffect);
        break;
    case State::RECOGNITION_NOT_OK: // It runs back to its start.
        // The way back is as long as the way already gone: of 3 s with 0.2 played, 0.6 s.
        StartResultEffect(-1, length * played);
        break;
    }
}

void AiFingerAnimator::StartResultEffect(float speed, float seconds)
{
    mIsResultEffectShowing = true;
    AiCore::DisableRecognition(TAG);
    mPlayer->SetNumber(kSpeedParameter, speed);
    mPlayer->Play(kPointingClip);
    // If more than the whole clip has been played, the remaining time is negative, and the wait
    // becomes zero.
    After(std::max(seconds, 0.f), {this, &AiFingerAnimator::EndResultEffect});
}

void AiFingerAnimator::EndResultEffect()
{
    mPlayer->SetNumber(kSpeedParameter, 1);
    mIsResultEffectShowing = false;
    if (mState == State::RECOGNITION_OK) {
        PlayMinorEffectAudio(kEndEffect);
        mFingerPointAction(mFingerPoint.x, mFingerPoint.y);
    }
    // Left at RECOGNITION_OK, it would make the next IDLE show the same outcome again.
    mResult = RECOGNITION_UNKNOWN;
}

} // namespace Zelto
