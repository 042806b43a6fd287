#include "games/kit/cards/judged_cards.h"

namespace Zelto {

void JudgedCards::BeginQuestion()
{
    if (!mJudged.empty())
        mBefore = std::exchange(mJudged, {});
    mWasRight = false;
}

bool JudgedCards::IsAnswer(const Cards& cards, bool isRight)
{
    const auto layThere = [this](const CardService::Card& card) {
        return std::ranges::any_of(mBefore, [&](const auto& earlier) { return card.SameAs(earlier); });
    };
    const bool isUnchanged = CardService::IsCardsPositionUnchanged(mJudged, cards);
    if (isRight ? isUnchanged && mWasRight : isUnchanged || std::ranges::all_of(cards, layThere))
        return false;
    mJudged = cards;
    mWasRight = isRight;
    return true;
}

} // namespace Zelto
