#pragma once

#include "engine/scene/component.h"
#include "games/animalmath/feed/feed_dialogs.h"
#include "games/animalmath/feed/feed_judge.h"
#include "games/animalmath/kit/reminder_clock.h"

namespace AnimalMath {

/// Reads the board for the feeding scene: looks for it once a second until it is there, and from then on whenever a
/// hand has come to rest. It puts what it reads on the plate, and calls the keeper when the child needs help.
class AnimalMathFeedCardService final : public Component
{
public:
    enum class ServiceState
    {
        Tips, ///< Has the keeper ask for the board once more.
        NoCardboard,
        NoMatchPage,
        NoFood,
        AllRight,
        Playing, ///< The feed button has been pressed.
        UpdatePlate,
        BoardSlipped
    };

    static inline Ref<AnimalMathFeedCardService> instance;

    void SetServiceState(ServiceState state);

    /// Whoever starts something that a reading must not disturb pauses, and has the reading go on afterwards.
    void PauseRecognition() { pauseRecognition = true; }
    Routine ContinueRecognition(float delay);
    /// Has the board read although no hand has moved.
    static Routine SetMotionOneshot(float delay);
    /// Both of them, for the end of an animation.
    void ReadAgain(float continueDelay = 0.1f);
    void OnPlateUpdated();
    /// Ends once the plate shows what lies on the board.
    Routine LookAgain();

    bool IsCanEat() const { return mReading.isRight; }
    /// When the board was last looked at, though the plate may not show it yet.
    bool LiesRight() const { return mLiesRight; }
    ErrorReason GetErrorReson() const { return mReading.errorReason; }
    bool GetIsShowFeedBtn() const { return !mReading.plate.empty(); }

private:
    void OnCreated() override;
    void OnShown() override { AnimalMathService::Enable(); }
    void OnStarted() override;
    void OnFrame() override;
    void OnHidden() override { StopMathRecognition(); }

    void OnMath(const MathCards& seen);
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);
    /// Whether the reading that has come may be acted on. One that may not is asked for again later.
    bool AcceptReading();
    void OnBoardFound();
    Routine CheckBoardRight();
    static FeedReading Read(const MathCards& cards);
    void Judge(const MathCards& cards, const FeedReading& reading);
    void MindOldCards(const FilteredCards& onBoard);
    void ShowFoods();
    using Reminder = void (FeedDialogs::*)();
    void ShowPair(Reminder dueBefore);
    void NoticeCards(bool reminderSpeaksOn = false);
    void UpdatePlate();
    void ClearPlate();
    void OnBoardTrouble(BoardTrouble trouble);
    bool IsBoardGone() const;

    void ShowGamePlayTipsDialog(bool isFoodMissing);

    void ResetTimesData();
    /// Reminds a child who lays no food.
    void UpdateServiceState();
    /// The same where a pair is asked for.
    void UpdateNumberGame2Card();
    /// Of what is missing, or in the way.
    Reminder DueReminder() const;
    void RemindIfDue();
    void BtnTest();

    ServiceState serviceState = ServiceState::AllRight;
    bool pauseRecognition = true;
    bool isDoingUpdatePlate = false;
    bool mHasRead = false, mLiesRight = false;
    bool mHasMissedReading = false; ///< One came while the plate was being laid.
    bool isCheckedCardborad = false;
    TaskHandle mAskingForBoard;
    FeedReading mReading;
    Zelto::JudgedCards& mJudged = Zelto::JudgedCards::Of(Zelto::JudgedCards::Deck::Math);
    bool mAreOldCardsInTheWay = false;
    PhotoSampler mSampler;

    bool isHasFoodCard = false, isHasNumberCard = false, isConnectCard = false;
    ReminderClock mReminderClock;
    int mTimesReminded = 0; ///< Since the last change.
};

} // namespace AnimalMath
