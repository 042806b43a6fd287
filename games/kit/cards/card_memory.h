#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and what each card is to the question. A game hands over every reading, also between its
/// questions.
///
/// Any look may miss a card or misread it, so nothing changes before two in a row agree, or an answer is taken. What a
/// card is to the question then is told at Standing, below. Only what was laid for it can be wrong. Everything counts
/// if it is right: an old card, too, and one that was pushed away, which the child doesn't mean any more.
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
        mWasCleared |= cards.empty() && !std::is_same_v<Service, CardService>; // The others see a board.
        if (!mWasCleared)
            FollowView();
        if (mIsSure)
            Settle();
        if (!Service::IsEnabled())
            return;
        if (mIsSure)
            Service::LookLater();
        else
            Service::LookTwice();
    }
    /// Two looks have found the same. What is wrong counts only then.
    bool IsSure() const { return mIsSure; }
    /// What lies there is being answered. False if no card has come or gone since the last time.
    bool TakeChange();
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
    /// What a card is to the question. One that is gone from one place and comes to another was pushed.
    ///
    /// | what happens                             | what the card is then                                           |
    /// |------------------------------------------|-----------------------------------------------------------------|
    /// | It comes.                                | New                                                             |
    /// | It comes as others are pushed away, or   | PutAside: it may have lain under them                           |
    /// | over the edge of an old one.             |                                                                 |
    /// | It was New, and an answer is taken.      | Answered, as soon as others come or go                          |
    /// | It is pushed to the next place in a row. | what it was, but Touched if it is old                           |
    /// | It is pushed farther.                    | PutAside, but Touched if it is old                              |
    /// | Another card covers it.                  | what it was                                                     |
    /// | It is gone.                              | forgotten. But an old one is Touched, and forgotten only with   |
    /// |                                          | the next change: under a hand it would else come back as New    |
    /// | All were taken off, and it is laid again.| New, or PutAside if no look has found the table empty           |
    /// | All lie as before, but in the camera's   | what it was: the tablet was pushed, or lifted and set back. A   |
    /// | view shifted alike by about a card.      | single card may so lie nearly half a card beside its place      |
    /// | A question begins.                       | LeftOver, or Touched while it isn't seen. If any has come or    |
    /// |                                          | gone since the last answer, only those that are Answered change |
    enum class Standing
    {
        LeftOver, ///< Old, which is from before the question.
        Touched,  ///< Old, and moved since; or it may have been.
        PutAside, ///< Neither old nor meant.
        Answered, ///< Laid for the question,
        New       ///< and not answered yet.
    };
    struct Known
    {
        Card card;
        Standing standing;
        bool isHidden = false; ///< By a hand or another card, unless it was taken away.

        bool IsOld() const { return standing <= Standing::Touched; }
    };

    void FollowView(); ///< Shifts what is known to where it is seen now, if only the tablet has moved.
    void Settle();     ///< What was seen last is what lies there.
    static Cards LyingOf(const std::vector<Known>& known);
    Standing StandingOf(const Card& card) const;
    Cards LyingSince(Standing standing) const;

    std::vector<Known> mKnown;
    std::vector<Known> mBeforeEmpty; ///< What was known as the table was last found empty.
    Cards mLying;                    ///< As last seen.
    bool mIsSure = false;
    bool mHasChanged = false, mHasTouched = false; ///< Since the last answer cards have come or gone, or were pushed.
    bool mWasEmpty = false;   ///< So a look has found the table since it was last settled. Or it saw only the ceiling,
    bool mWasCleared = false; ///< unless there was a board.
};

} // namespace Zelto
