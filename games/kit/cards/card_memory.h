#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and which of it is left over from before the question. The cards stay where they are, so
/// each deck has one memory for all games, and a game hands over every reading, also between its questions.
///
/// What is gone from one place and comes to another was pushed, and a hand may have hidden a left-over card for one
/// look meanwhile. All else that comes was laid.
class CardMemory
{
public:
    using Card = CardRows::Card;
    using Cards = CardRows::Cards;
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

    void Notice(const Cards& cards);
    /// What lies there has been answered.
    void Judge();
    /// What has been answered is left over.
    void BeginQuestion();

    /// As last seen.
    const Cards& Lying() const { return mLying; }
    bool IsLeftOver(const Card& card) const { return Is(&Known::isLeftOver, card); }
    /// It was pushed out of its row, or may have come from under others. So it counts if it is right, and is never
    /// wrong.
    bool IsAside(const Card& card) const { return Is(&Known::isAside, card); }
    /// Since the question began.
    Cards Laid() const { return Without(&Known::isLeftOver, mLying); }
    /// Of these, what hasn't been answered.
    Cards New() const { return Without(&Known::isJudged, Laid()); }

    /// Whether these cards are to be answered now: some have come or gone, or what lies there has become right.
    bool IsAnswer(const Cards& cards, bool isRight);

    static bool LiesAmong(const Cards& cards, const Card& card);

private:
    struct Known
    {
        Card card;
        int looksAway = 0; ///< That have missed it.
        bool isLeftOver = false, isAside = false, isJudged = false;
    };

    static bool IsUnder(const Cards& cards, const Known& known);
    bool Is(bool Known::*mark, const Card& card) const;
    Cards Without(bool Known::*mark, Cards cards) const;

    std::vector<Known> mKnown;
    Cards mLying;
    bool mHasChanged = false, mWasRight = false;
};

} // namespace Zelto
