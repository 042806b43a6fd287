#pragma once

#include <set>

#include "games/animalmath/kit/math_cards.h"
#include "games/animalmath/kit/order.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// Leads a child through the first question on the number board, with a fixed question and its own feed button. While
/// it lives it alone acts on the cards. It removes itself where no such guide is due.
///
///     food cards          2 board, 1 plate, 3 look, 4 lay, 5 feed
///     a pair              2 board, 6 look, 7 food card, 8 number card, 9 join, 10 feed
///     an addition         2 board, 11 look, 12 lay, 5 feed
class AnimalMathNumberGuide final : public Component, private ZooWords
{
public:
    static inline Ref<AnimalMathNumberGuide> instance;

    int CurrentStep() const { return curStep; }
    /// The step's sentence has begun.
    bool IsWaitingForCards() const { return AsksForCards() && !mStep.IsRunning(); }
    const Order& Question() const { return mQuestion; }

    /// Until it has been fed. What is laid later may be for the next meal.
    bool TakesCards() const { return !isFeed; }
    void TakeCards(const MathCards& cards, bool hasChanged);
    /// Until the right board lies there again, that is all the child is asked for.
    void OnBoardTrouble(BoardTrouble trouble);
    /// Cuts the look at the question short.
    void OnClickConfirmStep6() { SkipStep(6); }

private:
    void OnCreated() override;
    void OnFrame() override;

    void SetStep(int step);
    int StepAfterCards() const;
    bool AsksForCards() const { return curStep == 4 || (curStep >= 7 && curStep <= 9) || curStep == 12; }
    /// The animal's wish can be seen, and hasn't been fulfilled.
    bool IsQuestionOpen() const;
    /// Where the step leads to with what lies there, be it back to what is missing.
    int StepForTable() const;
    /// Whatever else lies there. What was right stays right, though the child takes it away again.
    void AcceptCards();
    /// The step's own sentence if that is true, or a truer one, or none once nothing is to be asked for.
    std::string SentenceForTable(const std::string& own) const;
    void Praise(Name withCount) const;
    std::vector<int> FoodsOfQuestion() const;
    Routine Speak();
    void TakePanelAway();

    Routine PlayStep(int step);
    Routine BringPlate();
    Routine PointAtQuestion(std::string panel);
    Routine BringLesson(std::string panel);
    Routine OfferButton(std::string panel, Slide tip);
    Routine PlayStep1();
    Routine PlayStep2();
    Routine PlayStep3();
    Routine PlayStep4();
    Routine PlayStep5();
    Routine PlayStep6();
    Routine PlayStep7();
    Routine PlayStep8();
    Routine PlayStep9();
    Routine TeachPair(std::string panel, std::string card, Vec2 to);
    Routine PlayStep10();
    Routine PlayStep11();
    Routine PlayStep12();
    void SkipStep(int step);
    Routine OnClickFeed(std::string panel);

    Order mQuestion;
    std::set<int> mAccepted; ///< Foods of the question that have been laid rightly, of a pair together with its number.
    int curStep = 0;
    TaskHandle mStep;
    bool isFeed = false;
    std::string mPanel = "Step2";      ///< Where the step's sentence stands.
    std::set<std::string> mTaught;     ///< Panels of the pair whose cards have begun to move.
    std::optional<MathCards> mOnBoard; ///< As it was read last; none without the right board.
    BoardTrouble mTrouble =
        BoardTrouble::None; ///< Of the last look. While the keeper asks for the board, the guide is hidden.

public:
    // Nothing calls what follows.
    /// For a button that step 3 lacks.
    void OnClickConfirmStep3() { SkipStep(3); }
};

} // namespace AnimalMath
