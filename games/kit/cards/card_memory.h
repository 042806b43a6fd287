#pragma once

#include "games/kit/cards/card_rows.h"

namespace Zelto {

/// What lies on the table, and what each card is to the question. A game hands over every reading, also between its
/// questions.
///
/// Only a hand changes the table. So each look is compared with what lay there before the hand came, and takes the
/// place of the last one since: what was missed or misread leaves no trace. Until two looks agree the next one comes at
/// once, and then another every few seconds.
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
    template <class Service = CardService>
    void Notice(const Cards& cards)
    {
        Compare(cards, Service::ShowsSameTable());
        if (Service::IsEnabled())
            mIsSure ? Service::LookLater() : Service::LookTwice();
    }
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
    /// What a card is to the question. Only what was laid can be wrong; all else still counts if it is right.
    /// - It comes: New. Where others were pushed by the same hand, or an old one is still seen beneath it, it may have
    ///   lain there before: PutAside.
    /// - It is New, and an answer is taken: Answered.
    /// - It is gone from one place and comes to another: as it was if that is near by, or else PutAside. An old one is
    ///   Touched, wherever it comes.
    /// - A question begins: LeftOver, or Touched if it was put aside or is hidden. What is New may be laid for it.
    /// - It is hidden, and comes back with the hand's next movement: as it was.
    /// - It is taken away: forgotten.
    enum class Standing
    {
        LeftOver,
        Touched,
        PutAside,
        Answered,
        New
    };
    struct Known
    {
        Card card;
        Standing standing;
        int looksAway = 0; ///< Movements since it was last seen: a hand or another card lies on it.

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

    static bool AreAlike(const Cards& cards, const Cards& others);
    void Compare(const Cards& cards, bool isSameTable);
    void Settle();
    Standing StandingOf(const Card& card) const;
    Cards LyingSince(Standing standing) const;

    Table mBefore, mNow;            ///< Before the last movement of a hand, and since.
    std::optional<Cards> mAnswered; ///< What lay there as an answer was taken since.
    bool mIsSure = false;
};

} // namespace Zelto
