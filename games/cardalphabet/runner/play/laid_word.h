#pragma once

#include "games/kit/cards/judged_cards.h"

namespace Zelto::CardAlphabet {

/// Follows the word that the child lays, among all letters on the table. What is laid is understood by the row that was
/// understood before, so nothing is asked for that has been accepted.
class LaidWord
{
public:
    using Card = JudgedCards::Card;
    using Cards = JudgedCards::Cards;

    LaidWord(const JudgedCards& judged) : mJudged(judged) {}

    /// What was laid for the last word lies there still, and the child may use it.
    void BeginQuestion();
    /// What is meant by the word, from its first letter on. To be asked before the cards are judged.
    Cards Read(const Cards& cards);

private:
    struct Letter
    {
        int number = 0; ///< As JudgedCards numbers the cards.
        Card card;
        Card place; ///< Where it came to the row.
    };
    using Row = std::vector<Letter>;
    struct Look
    {
        Cards cards, laid;
        Cards moved = {}, cameToLight = {};
        Cards laidBefore = {}; ///< While the word was being presented.
    };

    static Cards CardsOf(const Row& row);
    void Understand(const Cards& row);
    /// The longest beginning of the word that what was laid belongs to.
    Cards FindRight(const Cards& row, const Look& look, bool isWhole) const;
    bool IsInOldPlace(const Card& card) const;
    Cards FindWrong(const Look& look, const Cards& away, Cards row) const;

    const JudgedCards& mJudged;
    Row mRow;                  ///< All that was laid for the word, in its order.
    Cards mWord;               ///< Those that were last meant.
    Row mOld;                  ///< The last word's that lie in their places.
    Cards mOldPlaces;          ///< Of all of the last word's.
    bool mIsFirstLook = true;  ///< In the question.
    std::map<int, Card> mSeen; ///< By their numbers.
    std::map<int, Card> mFirstPlaces; ///< Where they first belonged to the word.
};

} // namespace Zelto::CardAlphabet
