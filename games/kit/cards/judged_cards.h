#pragma once

#include "recognition/services/card_service.h"

namespace Zelto {

/// Tells a new answer from cards that only still lie there. A game calls BeginQuestion for each question, Forget when
/// it sees an empty table, and speaks of a reading only if IsAnswer.
class JudgedCards
{
public:
    using Cards = std::vector<CardService::Card>;

    void BeginQuestion();
    void Forget() { mBefore.clear(), mJudged.clear(); }
    /// Whether these cards are to be judged now, and what they are if so. Those that were judged already, and those of
    /// before the question, also after some of them have been taken away, are an answer only once they are right.
    bool IsAnswer(const Cards& cards, bool isRight);
    /// The same for games in which all cards are reckoned together: gives those that are to be judged now, or none. If
    /// they are right without what lay there before the question, that is left out.
    Cards AnswerAmong(const Cards& cards, const std::function<bool(const Cards&)>& isRight);

private:
    bool LayThereBefore(const CardService::Card& card) const;

    Cards mBefore; ///< Judged last when the question began,
    Cards mJudged; ///< and since.
    bool mWasRight = false;
};

} // namespace Zelto
