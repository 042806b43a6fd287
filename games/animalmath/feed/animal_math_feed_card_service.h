#pragma once

#include "games/animalmath/feed/feed_dialogs.h"
#include "games/animalmath/feed/feed_judge.h"
#include "games/animalmath/kit/board_reader.h"

namespace AnimalMath {

/// Reads the board for the feeding scene. It puts what lies there on the plate, and calls the keeper when the child
/// needs help. While AnimalMathNumberGuide lives, that takes the cards.
class AnimalMathFeedCardService final : public BoardReader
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

    /// What was the answer to the last one is none to this.
    void BeginQuestion() { mReading = mLatest = {}; }
    bool IsQuestionOpen() const override;
    bool IsCanEat() const { return mReading.isRight; }
    /// When the board was last looked at, though the plate may not show it yet.
    bool LiesRight() const { return mLatest.isRight; }
    ErrorReason GetErrorReson() const { return mReading.errorReason; }
    bool GetIsShowFeedBtn() const { return IsUpToDate() && !mReading.plate.empty(); }

    /// What is read meanwhile waits.
    void PauseRecognition() { pauseRecognition = true; }
    Routine ContinueRecognition(float delay);

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    bool IsBusy() const override;
    bool IsRight(const MathCards& cards) const override { return Read(cards).isRight; }
    void OnLooked() override;
    void TakeCards(const MathCards& cards, bool hasChanged) override;
    void TakeTrouble(BoardTrouble trouble) override;

    static FeedReading Read(const MathCards& cards);
    void OnBoardFound();
    Routine CheckBoardRight();
    void MindOldCards(const FilteredCards& onBoard);
    using Reminder = void (FeedDialogs::*)();
    void ShowPair(const FeedReading& before, Reminder dueBefore);
    void ClearPlate();
    void AskForBoard(BoardTrouble trouble);
    bool IsBoardGone() const;

    void ShowGamePlayTipsDialog(bool isFoodMissing, bool hasChanged);

    void ResetTimesData();
    /// Of what is missing, or in the way. None once a pair is joined.
    Reminder DueReminder() const;
    void RemindIfDue();
    void BtnTest();

    ServiceState serviceState = ServiceState::AllRight;
    bool pauseRecognition = false;
    bool isCheckedCardborad = false;
    TaskHandle mAskingForBoard;
    FeedReading mReading, mLatest; ///< What the plate shows, and what was read last.
    bool mAreOldCardsInTheWay = false;
    PhotoSampler mSampler;

public:
    // Nothing calls what follows.
    /// Has the board read although no hand has moved.
    static Routine SetMotionOneshot(float delay);
};

} // namespace AnimalMath
