#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and what each card is to the question. The cards stay where they are, so each deck has one
/// memory for all games, and a game hands over every reading, also between its questions.
///
/// Each look is compared with the one before. A card that is gone from one place and comes to another was pushed, also
/// if a hand hid it for one look; all else that comes was laid. Who pushes a card away doesn't mean it any more: it
/// still counts if it is right, but is never wrong.
class CardMemory
{
public:
    using Card = CardRows::Card;
    using Cards = CardRows::Cards;
    using Check = std::function<bool(const Cards&)>;
    enum class Deck
    {
        Letters,
        Numbers,
        Math,
        Food
    };

    static CardMemory& Of(Deck deck);
    /// Has CardService read the table now, and whenever a hand has come to rest, so that cards are seen to go.
    static void Watch();

    /// What the next look finds lay there before the game.
    void BeginGame() { mIsFirstLook = true; }
    void Notice(const Cards& cards);
    /// What is new has been answered,
    void Judge();
    /// and what has been answered is left over.
    void BeginQuestion();
    /// The board with the cards was taken away: what comes back elsewhere has been laid anew.
    void LoseSight() { mKnown.clear(), mLying.clear(); }

    /// As last seen.
    const Cards& Lying() const { return mLying; }
    /// Of these, those that were laid for the question. Only they can be wrong.
    Cards Laid() const { return LyingSince(Standing::Answered); }
    Cards New() const { return LyingSince(Standing::New); }
    /// Laid for the question, and others lie on them now.
    Cards Under() const;
    /// From before the question, wherever it lies now.
    bool IsOld(const Card& card) const { return StandingOf(card) <= Standing::Moved; }
    bool IsUntouched(const Card& card) const { return StandingOf(card) == Standing::LeftOver; }

    /// Whether what lies there is to be answered now: some cards have come or gone, or it is right.
    bool IsAnswer(bool isRight);
    /// The same for games in which cards are reckoned together: gives those that are right, or else all that were laid,
    /// or none.
    Cards AnswerAmong(const Check& isRight);
    /// Any plausible reading will do: all cards, those that were laid, the last with any others of these, or a row.
    Cards RightAmong(const Check& isRight) const;
    /// Some of those that lie there would be right if the others went.
    bool HidesAnswer(const Check& isRight) const;

private:
    /// What a card is to the question.
    enum class Standing
    {
        LeftOver, ///< It lay there before,
        Moved,    ///< and elsewhere.
        PutAside, ///< It was laid, and pushed out of its row. Or nobody knows whether it was laid.
        Answered,
        New
    };
    struct Known
    {
        Card card;
        Standing standing;
        int looksAway = 0; ///< That have missed it.
    };
    struct Changes
    {
        std::vector<std::pair<Known, Card>> stayed, pushed; ///< As they were, and as they lie now.
        Cards laid;
        std::vector<Known> gone;
    };

    Changes Compare(const Cards& cards) const;
    Standing StandingOf(const Card& card) const;
    Cards LyingSince(Standing standing) const;

    std::vector<Known> mKnown;
    Cards mLying;
    bool mHasChanged = false, mHasPushed = false; ///< Cards have come or gone since the last answer, or were pushed.
    bool mIsFirstLook = false;
};

} // namespace Zelto
