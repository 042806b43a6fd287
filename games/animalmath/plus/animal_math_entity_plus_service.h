#pragma once

#include "games/animalmath/kit/board_reader.h"
#include "games/animalmath/kit/keeper_dialog.h"
#include "games/animalmath/plus/plus_judge.h"

namespace AnimalMath {

/// Reads the addition board for the machine, decides when its button may show, and calls the keeper when the child
/// needs help. Her dialogs are made under its object.
class AnimalMathEntityPlusService final : public BoardReader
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

    /// Cards count from now on, and the machine is empty.
    void EnableSDK()
    {
        enableSDK = true;
        mReading = {};
    }
    /// For a child who has put its answer right while the machine showed what was wrong.
    Routine PointOutButton();
    /// In the lower field, when the board was last looked at, though the machine may not show it yet.
    int SumLying() const;
    /// Says what is to be done by then.
    void AskAgainAfterLook();
    bool IsQuestionOpen() const override;
    /// The field held what is asked for when the board was last read.
    bool IsLaid(int field) const;
    /// What the guide is to say of this field: its request, or once that has been heard what is wrong there, or nothing
    /// if nothing is to be laid there.
    std::string SentenceForTable(int field, const std::string& request, bool hasAsked) const;

private:
    void OnCreated() override;
    void OnFrame() override;

    bool IsBusy() const override;
    bool IsRight(const MathCards& cards) const override;
    void OnLooked() override;
    void TakeCards(const MathCards& cards, bool hasChanged) override;
    void TakeTrouble(BoardTrouble trouble) override;
    void TakeReading(const PlusReading& whole, const PlusReading& laid);
    void ShowLaidFields();
    /// Has the guide answer what was laid in the field that it asks for.
    void HelpGuided(bool hasChanged);
    /// The guide is hidden meanwhile.
    void AskGuidedForBoard(BoardTrouble trouble);
    bool IsFilled(int field) const;
    /// The first that isn't right, or that must be cleared. The sum's number is only judged when the button is pressed.
    std::optional<int> FieldToMend() const;
    bool NeedsClearing(int field) const;
    void SetState(State state);

    void AskAgain();
    void RemindIfDue();
    /// Of what is wrong in this field.
    void Remind(int field);
    void ReplaceDialog(std::string_view name);
    void ShowGamePlayTipDialog(const PlusReading& board, bool hasChanged);

    State serviceState = State::None;
    bool enableSDK = false;
    PlusReading mReading;
    std::array<bool, 3> mAreOldCardsInTheWay{}, mCountsOldCards{}; ///< By field.
    PhotoSampler mSampler;
    Patience mPatience{ReminderClock::kLongestSilence};
    Ref<KeeperDialog> mDialog;
    Ref<GamePlayTipsDialog> gamePlayDialog;

public:
    // Nothing calls what follows.
    /// Has the board read although no hand has moved.
    static Routine ContinueRecognition(float delay);
    /// -1 for what is no number card.
    static int TypeToInt(MathCardType type) { return NumberOn(type).value_or(-1); }
};

} // namespace AnimalMath
