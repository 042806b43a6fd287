#pragma once

#include "games/animalmath/kit/keeper_dialog.h"
#include "games/animalmath/kit/reminder_clock.h"
#include "games/animalmath/plus/plus_judge.h"

namespace AnimalMath {

/// Reads the addition board for the machine, decides when its button may show, and calls the keeper when the child
/// needs help. Her dialogs are made under its object.
class AnimalMathEntityPlusService final : public Component
{
public:
    enum class State
    {
        None,
        NoCardboard,
        ErrorBoard,
        NoPlusLeftCard,
        NoPlusRightCard,
        NoSumCard,
        AllRight, ///< All three fields are filled, with whatever numbers.
        GamePlayTypeError,
        BoardSlipped
    };

    static inline Ref<AnimalMathEntityPlusService> instance;

    /// Both addends are right, and a sum card lies there. That is only judged when the button is pressed.
    bool couldShowBtn = false;

    /// Takes readings from now on, and asks for one.
    void EnableSDK();
    /// Has the board read after so many seconds, although no hand has moved.
    void ContinueRecognition(float delay) { After(delay, AnimalMathService::SetMotionOneshot); }
    /// Ends once the machine shows what lies on the board.
    Routine LookAgain();
    /// For a child who has put its answer right while the machine showed what was wrong.
    Routine PointOutButton();
    /// In the lower field, when the board was last looked at, though the machine may not show it yet.
    int SumLying() const { return mSumLying; }
    /// Unless a line is being repeated: reminds the child of what is missing by then.
    void OnPauseEnded();
    /// Whether cards on the board are an answer just now.
    bool IsQuestionOpen() const;
    /// The field held what is asked for when the board was last read.
    bool IsLaid(int field) const;
    /// What the guide is to say of this field: its request, or once that has been heard what is wrong there, or nothing
    /// if nothing is to be laid there.
    std::string SentenceForTable(int field, const std::string& request, bool hasAsked) const;

private:
    enum class CheckState
    {
        None,
        LeftMore,
        LeftLess,
        RightMore,
        RightLess
    };

    void OnCreated() override;
    void OnShown() override { AnimalMathService::Enable(); }
    void OnFrame() override;
    void OnHidden() override { StopMathRecognition(); }

    /// Whether the reading that has come may be acted on. One that may not is asked for again later.
    bool AcceptReading();
    void OnMath(const MathCards& cards);
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);
    void TakeReading(const PlusReading& whole, const PlusReading& laid);
    void ShowLaidFields();
    void JudgeFields();
    /// Has the guide answer what was laid in the field that it has opened.
    void HelpGuided(bool isNew);
    /// The guide is hidden meanwhile.
    void AskGuidedForBoard(BoardTrouble trouble);
    bool IsFilled(int field) const;
    CheckState MistakeOn(int side) const;
    void SetState(State state);
    void ResetTimesData(int duration);

    void AskAgain();
    void RemindOfMissingCard();
    void HintAtWrongCount();
    void ReplaceDialog(std::string_view name);
    void ShowGamePlayTipDialog(const PlusReading& board);

    State serviceState = State::None;
    bool enableSDK = false;
    bool mHasRead = false;
    int mSumLying = 0;
    bool mHasMissedReading = false; ///< One came while the machine was busy.
    PlusReading mReading;
    bool mIsBoardGone = false; ///< So a guided child isn't asked for cards.
    Zelto::JudgedCards& mJudged = Zelto::JudgedCards::Of(Zelto::JudgedCards::Deck::Math);
    std::array<bool, 3> mHasOldCards{}, mCountsOldCards{}; ///< By field.
    PhotoSampler mSampler;

    CheckState checkState = CheckState::None; ///< The last wrong addend that was seen.
    bool mWasStateReadTwice = false;
    ReminderClock mReminderClock;        ///< One for reminders and hints alike.
    std::array<int, 3> mTimesReminded{}; ///< By field.
    std::array<int, 5> mTimesHinted{};   ///< By CheckState.
    Patience mPatience{ReminderClock::kLongestSilence};
    Ref<KeeperDialog> mDialog;
    Ref<GamePlayTipsDialog> gamePlayDialog;

public:
    // Nothing calls what follows.
    /// -1 for what is no number card.
    static int TypeToInt(MathCardType type) { return NumberOn(type).value_or(-1); }
};

} // namespace AnimalMath
