#pragma once

#include <set>

#include "recognition/services/card_service.h"

namespace Zelto {

/// Remembers what lay on the table as the child was judged, and so tells a new answer from cards that only still lie
/// there. A card is forgotten once it has been seen gone, unless it may lie under one that was pushed as it went.
///
/// Each deck has one memory for all games, scenes and levels, since the cards stay where they are. A game calls
/// BeginQuestion for each question, and hands over every reading: by Notice if it judges nothing just now, and by Judge
/// if it shows the table as it lies. Between two questions it goes on looking.
class JudgedCards
{
public:
    using Card = CardService::Card;
    using Cards = std::vector<Card>;
    using Check = std::function<bool(const Cards&)>;
    enum class Deck
    {
        Letters,
        Numbers,
        Math,
        Food
    };

    static JudgedCards& Of(Deck deck);
    /// Has CardService read the table now, and whenever a hand has come to rest, so that cards are seen to go.
    static void Watch();

    /// What the next look finds lay there before the game, unless a question is open by then.
    void BeginGame() { mIsFirstLook = true; }
    void BeginQuestion();
    void Notice(const Cards& cards);
    /// The board with the cards was taken away: what comes back elsewhere has been laid anew.
    void LoseSight() { mKnown.clear(), mHidden.clear(), mLying.clear(); }
    void Judge(const Cards& cards);
    /// Whether these cards are to be judged now, and what they are if so. Those that were judged already, and those of
    /// before the question, also after some of them have been taken away, are an answer only once they are right.
    bool IsAnswer(const Cards& cards, bool isRight);
    /// The same for games in which all cards are reckoned together: gives those that are to be judged now, or none.
    /// What lay there before the question counts only if it helps, and so does a wrong answer beside a new card.
    Cards AnswerAmong(const Cards& cards, const Check& isRight);
    // To be asked before the cards are judged.
    /// One has been laid since the last were.
    bool HasNew(const Cards& cards);
    /// None has, and only old ones have been taken away.
    bool AreOnlyPushed(const Cards& cards);
    /// The group with all cards that are joined to it, directly or through others.
    static Cards WithJoined(Cards group, Cards cards, bool (*areJoined)(const Card&, const Card&));
    static bool LiesAmong(const Cards& cards, const Card& card);
    /// Between their middles, in card widths.
    static float DistanceOf(const Card& card, const Card& other);
    /// How many choices there are of these cards, from none to all. Of too many, only none.
    static size_t CountChoices(const Cards& cards);
    static Cards Choice(const Cards& cards, size_t number);
    /// Those that haven't been judged before the question.
    Cards Unspent(const Cards& cards) const { return Without(&Known::isSpent, cards); }
    /// Those that have been laid since the question began, and of them those that haven't been judged.
    Cards Laid(const Cards& cards) const { return Without(&Known::isOld, cards); }
    Cards Unjudged(const Cards& cards) const { return Without(&Known::isJudged, Laid(cards)); }
    /// Those that these were pushed onto, and were laid since the question began.
    Cards Under(const Cards& cards);
    /// Only finds out which of them are right, if any.
    Cards RightAmong(const Cards& cards, const Check& isRight) const;
    /// It was judged before the question, wherever it has been pushed since.
    bool IsLeftOver(const Card& card) const { return IsUntouched(card) || Without(&Known::isSpent, {card}).empty(); }
    /// It was judged before the question, and lies where it lay then.
    bool IsUntouched(const Card& card) const { return LiesAmong(mLeftOver, card); }
    /// As last seen.
    const Cards& Lying() const { return mLying; }
    /// It stays the same wherever the card is pushed.
    int NumberOf(const Card& card) const;
    /// Number cards that make an answer lie there, but others with them.
    bool LieAmongOthers(const std::vector<int>& numbers) const;
    /// Some of those that lie there would be right if the others went. Old ones alone are no answer.
    bool HidesAnswer(const Check& isRight) const;

private:
    /// A card that lies on the table, wherever it has been pushed.
    struct Known
    {
        Known(const Card& card) : card(card), before(card) {}
        Card card, before; ///< In the last reading, and in the one before.
        int number = 0;
        bool isOld = false;    ///< It lay there before the question, so it is never wrong.
        bool isSpent = false;  ///< It was judged before the question.
        bool isJudged = false; ///< In the question.
        bool isCovered = false;
        bool isUnderNew = false; ///< Covered by one that was laid there, and not pushed.
        bool isOnHeap = false;   ///< Others went as it was pushed, and may lie under it.
        bool isBack = false;     ///< It was covered or pushed, or one that looks like it has been laid.
    };

    void Follow(const Cards& cards);
    bool IsLaidBack(const Card& card) const;
    static bool IsFromUnderEqual(const Card& card, const std::vector<Known>& still);
    Known ComeToLight(const Card& card, const std::vector<Known>& still, const std::vector<Known>& gone);
    Cards Without(const std::function<bool(const Known&)>& isMeant, Cards cards) const;

    std::vector<Known> mKnown, mHidden; ///< The latter may lie under others.
    Cards mLying;
    Cards mLifted;                           ///< Old ones, from where they lay, since the question began.
    Cards mLeftOver;                         ///< Judged before the question, and where they lay as it began.
    Cards mJudged;                           ///< Where they were judged since.
    std::multiset<std::string> mJudgedFaces; ///< Without old cards.
    int mCount = 0;
    bool mHasPushed = false; ///< Any card, since the last look.
    bool mIsTouched = false; ///< Any card, since the question began.
    bool mWasRight = false, mIsFirstLook = false;
};

} // namespace Zelto
