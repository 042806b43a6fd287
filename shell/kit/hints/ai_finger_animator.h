#pragma once

#include "engine/animation/state_player.h"
#include "foundation/behaviour/behaviour.h"
#include "recognition/services/book_service.h"

namespace Zelto {

/// The indicator in the corner of a book game (App/Hints/FingerIndicator). It follows a pointing gesture, pauses
/// recognition while it shows the outcome, and then tells the game where the child has pointed.
///
/// What the book service reports is only stored; the state changes in the next frame in which this is switched on.
class AiFingerAnimator final : public Behaviour
{
public:
    /// Its pause tag in the recognition core.
    static constexpr char TAG[] = "AiFingerAnimator";
    static constexpr int RECOGNITION_UNKNOWN = -1, RECOGNITION_NOT_OK = 0, RECOGNITION_OK = 1;
    static constexpr float SPEED_ACCELERATED = 6;
    /// A finger counts as gone when it has been missing for so many frames.
    static constexpr int NO_FINGER_MAX_DELAY_FRAME = 15;

    enum class State
    {
        IDLE,
        FINGER_MOVING,
        RECOGNIZING,
        RECOGNITION_OK,
        RECOGNITION_NOT_OK
    };

    /// Gets x and y in the page, 0 to 1.
    void SetFingerPointAction(Callback<float, float> action) { mFingerPointAction = std::move(action); }
    /// Back to rest. An outcome that is being shown never reaches the game, and recognition goes on.
    void Reset();
    State GetState() const { return mState; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void OnClick();

    void OnDetectStarted();
    void OnBook(const BookService::Book& book);
    void OnException(ExceptionType, ExceptionCode, const std::string&) { TakeResult(RECOGNITION_NOT_OK); }
    void OnFinger(const std::optional<BookService::Finger>& finger) { mFinger = finger; }
    void OnMotion(MotionState motion);
    void TakeResult(int result);

    void UpdateFingerPresence();
    State NextState() const;
    void Enter(State state);
    void StartResultEffect(float speed, float seconds);
    void EndResultEffect();

    Ref<StatePlayer> mPlayer;
    Callback<float, float> mFingerPointAction;
    State mState = State::IDLE;
    MotionState mMotionState = MotionState::NONE;
    std::optional<BookService::Finger> mFinger;
    Vec2 mFingerPoint;
    int mResult = RECOGNITION_UNKNOWN;
    int mFramesWithoutFinger = 0;
    bool mIsFingerDetected = false, mIsResultEffectShowing = false;
};

} // namespace Zelto
