#pragma once

#include "games/animalmath/kit/math_cards.h"
#include "games/animalmath/kit/reminder_clock.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// Reads a printed board for a scene, once a second and whatever moves: many a child's hand never leaves the table.
/// Only what two looks agree on lies there. An arm or a shadow may hide the board for some seconds before it is missed;
/// CardsOnBoard tells what becomes of a card that isn't seen. What comes while the last cards are still being shown
/// waits for its turn.
class BoardReader : public Component, protected ZooWords
{
public:
    /// Cards on the board are an answer just now.
    virtual bool IsQuestionOpen() const = 0;
    /// As last read, though the screen may not show it yet. None without the right board.
    std::optional<MathCards> Lying() const;
    /// Why there is none.
    BoardTrouble Trouble() const { return mTrouble; }

    /// Ends once the screen shows what lies there by now. The child may just have changed it.
    Routine LookAgain();
    /// The same for who is about to refuse an answer. A hand that still moves may be mending it: that is waited for,
    /// but not for long, as the child has pressed the button.
    Routine LookBeforeVerdict();
    /// After a pause, an answer or a long silence: lets `ask` speak of what lies there by then, unless somebody else
    /// speaks.
    Routine AskAfterLook(Action ask);

protected:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;

    /// What was read last is still being shown.
    virtual bool IsBusy() const = 0;
    /// The board has been read since the question opened, and what was read is shown, or about to be. Without a camera
    /// nobody waits for that.
    bool IsUpToDate() const { return !mIsOutdated || Zelto::AiCore::IsCameraAway(); }
    /// These cards are all that the open question asks for.
    virtual bool IsRight(const MathCards& cards) const = 0;
    /// Of every reading, also one that must wait.
    virtual void OnLooked() {}
    /// `hasChanged` if one has come or gone since the last were taken.
    virtual void TakeCards(const MathCards& cards, bool hasChanged) = 0;
    virtual void TakeTrouble(BoardTrouble trouble) = 0;

    /// Something has changed: the child is reminded after so many seconds, and then as often as before.
    void ResetTimesData(int duration) { mReminders = {0, duration}; }

    ReminderClock mReminders;

private:
    void OnMath(const MathCards& seen);
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);

    BoardTrouble mTrouble = BoardTrouble::None;
    std::optional<double> mFailingSince;
    bool mHasBoard = false;     ///< The right one, by all that is known.
    bool mIsOutOfSight = false; ///< It isn't seen just now, nor missed yet.
    bool mIsOutdated = true;
    bool mHasMoved = true; ///< Since the last look, so cards may have been taken away.
};

} // namespace AnimalMath
