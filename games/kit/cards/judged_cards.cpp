#include "games/kit/cards/judged_cards.h"

namespace Zelto {

void JudgedCards::BeginQuestion()
{
    if (!mJudged.empty())
        mBefore = std::exchange(mJudged, {});
    mWasRight = false;
}

bool JudgedCards::LayThereBefore(const CardService::Card& card) const
{
    return std::ranges::any_of(mBefore, [&](const auto& earlier) { return card.SameAs(earlier); });
}

bool JudgedCards::IsAnswer(const Cards& cards, bool isRight)
{
    const bool isUnchanged = CardService::IsCardsPositionUnchanged(mJudged, cards);
    const auto isOld = std::bind_front(&JudgedCards::LayThereBefore, this);
    if (isRight ? isUnchanged && mWasRight : isUnchanged || std::ranges::all_of(cards, isOld))
        return false;
    mJudged = cards;
    mWasRight = isRight;
    return true;
}

JudgedCards::Cards JudgedCards::AnswerAmong(const Cards& cards, const std::function<bool(const Cards&)>& isRight)
{
    Cards answer = cards;
    if (!isRight(cards)) {
        std::erase_if(answer, std::bind_front(&JudgedCards::LayThereBefore, this));
        if (answer.empty() || !isRight(answer))
            return IsAnswer(cards, false) ? cards : Cards();
    }
    return IsAnswer(cards, true) ? answer : Cards();
}

} // namespace Zelto
