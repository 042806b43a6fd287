#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and what each card is to the question. A game hands over every reading, also between its
/// questions.
///
/// Any look may miss a card or misread it, so nothing changes before two in a row agree, or an answer is taken. A card
/// that is gone from one place and comes to another was pushed. All else that comes was laid, unless others were pushed
/// at the same time: then it may have lain under them. Who pushes a card away doesn't mean it any more: it still counts
/// if it is right, but is never wrong. What is taken away is forgotten, but an old card only with the next change: a
/// hand may have hidden it, and then it would pass for a new one.
class CardMemory
{
public:
    using Card = CardRows::Card;
    using Cards = CardRows::Cards;
    using Check = std::function<bool(const Cards&)>;

    /// Each deck has one for all games, as the cards stay where they are.
    static CardMemory Letters, Numbers, Math, Food;

    /// All but what is new is left over from the last one.
    void BeginQuestion();
    /// Until two looks agree the next one comes at once, and then another every few seconds.
    template <class Service = CardService>
    void Notice(const Cards& cards)
    {
        mIsSure = std::ranges::is_permutation(cards, std::exchange(mLying, cards), &Card::SameAs);
        mWasEmpty |= cards.empty();
        if (mIsSure)
            Settle();
        if (Service::IsEnabled())
            mIsSure ? Service::LookLater() : Service::LookTwice();
    }
    /// Two looks have found the same. What is wrong counts only then.
    bool IsSure() const { return mIsSure; }
    /// What lies there is being answered. False if no card has come or gone since the last time.
    bool TakeChange() { return Settle(), mHasTouched = false, std::exchange(mHasChanged, false); }
    /// Nor if no laid one is left.
    bool TakeAnswer() { return TakeChange() && !Laid().empty(); }

    /// As last seen.
    const Cards& Lying() const { return mLying; }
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
        bool isHidden = false; ///< By a hand or another card, unless it was taken away.

        bool IsOld() const { return standing <= Standing::Touched; }
    };

    void Settle(); ///< What was seen last is what lies there.
    Standing StandingOf(const Card& card) const;
    Cards LyingSince(Standing standing) const;

    std::vector<Known> mKnown;
    Cards mLying, mSettled; ///< As last seen, and as last settled.
    bool mIsSure = false;
    bool mWasEmpty = false; ///< A look has found nothing since cards were last settled.
    bool mHasChanged = false, mHasTouched = false; ///< Since the last answer cards have come or gone, or were pushed.
};

} // namespace Zelto
