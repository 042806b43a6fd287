#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and which of it is left over from before the question. The cards stay where they are, so
/// each deck has one memory for all games, and a game hands over every reading, also between its questions.
///
/// What is gone from one place and comes to another was pushed. A hand may hide cards for one look, and a card hides
/// what lies under it. All else that comes was laid.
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
    /// What lies there has been answered.
    void Judge();
    /// What has been answered is left over.
    void BeginQuestion();
    /// The board with the cards was taken away: what comes back elsewhere has been laid anew.
    void LoseSight() { mKnown.clear(), mLying.clear(); }

    /// As last seen.
    const Cards& Lying() const { return mLying; }
    bool IsLeftOver(const Card& card) const { return Is(&Known::isLeftOver, card); }
    /// It was pushed out of its row, or may have come from under others. So it counts if it is right, and is never
    /// wrong.
    bool IsAside(const Card& card) const { return Is(&Known::isAside, card); }
    /// Since the question began, and not pushed aside. Only these can be wrong.
    Cards Laid() const { return Without(&Known::isAside, Without(&Known::isLeftOver, mLying)); }
    /// Of these, what hasn't been answered.
    Cards New() const { return Without(&Known::isJudged, Laid()); }

    /// Those that others lie on now, and that were laid since the question began.
    Cards Under() const;
    bool IsUntouched(const Card& card) const { return IsLeftOver(card) && !IsAside(card); }

    /// Whether what lies there is to be answered now: some cards have come or gone, or it has become right.
    bool IsAnswer(bool isRight);
    /// The same for games in which cards are reckoned together: gives those that are right, or else all that were laid,
    /// or none.
    Cards AnswerAmong(const Check& isRight);
    /// Any plausible reading will do: all cards, those that were laid, the last with any others of these, or a row.
    Cards RightAmong(const Check& isRight) const;
    /// Some of those that lie there would be right if the others went. Left-over ones alone are no answer.
    bool HidesAnswer(const Check& isRight) const;
    /// Number cards that make an answer lie there, but others with them.
    bool LieAmongOthers(const std::vector<int>& numbers) const;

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
    bool mHasChanged = false, mWasRight = false, mIsFirstLook = false, mIsTouched = false, mHasPushed = false;
};

} // namespace Zelto
