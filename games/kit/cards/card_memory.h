#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and what each card is to the question. A game hands over every reading, also between its
/// questions.
///
/// Only a hand changes the table. So what a look finds is compared with what lay there before the hand came, and each
/// further look takes the place of the one before it: a card that was missed or misread leaves no trace. Until two looks
/// have found the same, the next one is asked for at once, and then another every few seconds.
///
/// A card that is gone from one place and comes to another was pushed. All else that comes was laid, unless others were
/// pushed by the same hand: then it may have lain under them. Who pushes a card away doesn't mean it any more: it still
/// counts if it is right, but is never wrong. What is taken away is forgotten, but an old card only after one more
/// movement: a hand may have hidden it, and then it would pass for a new one.
class CardMemory
{
public:
    using Card = CardRows::Card;
    using Cards = CardRows::Cards;
    using Check = std::function<bool(const Cards&)>;

    /// Each deck has one for all games, as the cards stay where they are.
    static CardMemory Letters, Numbers, Math, Food;

    /// What the next look finds may have lain there before the game.
    void BeginGame() { mNow.isFirstLook = true; }
    /// All but what is new is left over from the last one.
    void BeginQuestion();
    void Notice(const Cards& cards);
    /// Two looks have found the same. What is wrong counts only then.
    bool IsSure() const { return mIsSure; }
    /// What lies there is being answered. False if no card has come or gone since the last time.
    bool TakeChange();
    /// Nor if no laid one is left.
    bool TakeAnswer() { return TakeChange() && !Laid().empty(); }
    /// The table was cleared, or the board with the cards taken away: what comes back has been laid anew.
    void LoseSight() { mNow.known.clear(); }

    /// As last seen.
    const Cards& Lying() const { return mNow.lying; }
    /// Of these, those that were laid for the question. Only they can be wrong.
    Cards Laid() const { return LyingSince(Standing::Answered); }
    Cards New() const { return LyingSince(Standing::New); }
    /// Laid for the question, and others lie on them now, or in their place.
    Cards Under() const;
    /// From before the question, wherever it lies now.
    bool IsOld(const Card& card) const { return StandingOf(card) <= Standing::Touched; }
    bool IsUntouched(const Card& card) const { return StandingOf(card) == Standing::LeftOver; }

    /// For cards that are reckoned together: all that were laid, or all cards. Once some have been touched, also a row
    /// or any of the touched ones, with all that are new.
    Cards RightAmong(const Check& isRight) const;
    /// Takes these, or else all that were laid if there is something to answer.
    Cards AnswerAmong(const Check& isRight);

private:
    /// What a card is to the question.
    enum class Standing
    {
        LeftOver, ///< It lay there before,
        Touched,  ///< and was pushed since, or may have been.
        PutAside, ///< It was laid, and pushed away. Or it may have been.
        Answered,
        New
    };
    struct Known
    {
        Card card;
        Standing standing;
        int looksAway = 0; ///< That have missed it: a hand or another card lies on it.

        bool IsOld() const { return standing <= Standing::Touched; }
        const std::string& Text() const { return card.text; }
    };
    struct Table
    {
        std::vector<Known> known;
        Cards lying;
        bool hasChanged = false, hasTouched = false; ///< Since the last answer cards have come or gone, or were pushed.
        bool isFirstLook = false;

        /// What it has become if these lie there now.
        Table After(const Cards& cards) const;
    };

    /// For what that reads.
    template <class Service>
    explicit CardMemory(Service*);
    static bool AreAlike(const Cards& cards, const Cards& others);
    void Settle();
    Standing StandingOf(const Card& card) const;
    Cards LyingSince(Standing standing) const;

    bool (*mShowsSameTable)();
    void (*mLookOn)(bool isSure);
    Table mBefore, mNow; ///< A hand has last moved.
    std::optional<Cards> mAnswered; ///< What lay there as the last answer was taken, if no hand has moved since.
    bool mIsSure = false;
};

} // namespace Zelto
