#pragma once

#include "games/cardalphabet/runner/play/letter_row.h"

namespace Zelto::CardAlphabet {

/// Follows the word that the child lays, among all letters on the table. What is laid is understood by the row that was
/// understood before, so nothing is asked for that has been accepted.
class LaidWord
{
public:
    LaidWord(const JudgedCards& judged) : mJudged(judged) {}

    /// What was laid for the last word lies there still, and the child may use it.
    void BeginQuestion();
    /// What is meant by the word, from its first letter on. To be asked before the cards are judged.
    Cards Read(const Cards& cards);
    /// Whatever else lies there, nobody could take the word for another one.
    bool HasClearMistake(const Cards& word, const Cards& cards) const;
    /// What lies there while no word is asked for.
    void Notice(const Cards& cards);

private:
    class Beginning;
    struct Letter
    {
        int number = 0; ///< As JudgedCards numbers the cards.
        Card place;     ///< Where it came to the row.
    };
    using Letters = std::vector<Letter>;
    struct Look
    {
        Cards cards, laid;
        Cards pushed = {}, cameToLight = {};
        Cards pushedOut = {};  ///< Those that were wrong.
        Cards pushedAway = {}; ///< Out of the row, or with it.
    };

    Cards Word() const;
    Cards Row() const;
    Cards OldInPlace() const;
    Look LookAt(const Cards& cards);
    void LeaveOutDrawnOut(Look& look);
    void Follow(Look& look);
    void MakeRoom(const Cards& laid);
    Cards RowAmong(const Cards& cards) const;
    Cards RowWith(const Look& look) const;
    Cards GroupOf(const Cards& laid, const Cards& cards) const;
    Cards SlidTo(const Cards& others, const Cards& cards) const;
    Cards RowOf(const Cards& laid, const Cards& cards) const;
    Cards WithOthers(const Cards& word, const Cards& cards) const;
    Cards WithRest(const Cards& word, const Cards& row, const Cards& cards) const;
    Cards RowOfLaid(const Look& look) const;
    Cards WithoutApart(const Cards& word, const Look& look) const;
    Cards LeftOfOld(const Cards& laid) const;
    void Understand(const Cards& row);
    bool IsNew(const Card& card) const;
    bool WasInOldWord(const Card& card) const;
    bool IsInOldPlace(const Card& card) const;
    bool HasLeftFirstPlace(const Card& card) const;

    const JudgedCards& mJudged;
    Letters mRow;                     ///< All that was laid for the word.
    std::vector<int> mWord;           ///< Those of them that were last meant.
    Letters mOld;                     ///< All of the last word's.
    std::map<int, Card> mSeen;        ///< By their numbers.
    std::set<int> mUncovered;         ///< Since the question began.
    Cards mCovered;                   ///< On which others were laid, since then.
    std::map<int, Card> mFirstPlaces; ///< Where they first belonged to the word.
};

} // namespace Zelto::CardAlphabet
