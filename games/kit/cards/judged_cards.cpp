#include "games/kit/cards/judged_cards.h"

namespace Zelto {
namespace {

void KeepOnly(JudgedCards::Cards& remembered, const JudgedCards::Cards& seen)
{
    std::erase_if(remembered, [&](const auto& card) {
        return std::ranges::none_of(seen, std::bind_front(&JudgedCards::Card::SameAs, &card));
    });
}

} // namespace

JudgedCards& JudgedCards::Of(Deck deck)
{
    static std::array<JudgedCards, 4> memories;
    return memories[int(deck)];
}

void JudgedCards::Watch()
{
    CardService::SetRecognitionMode(CardService::RECOGNITION_MODE_MOTION);
    CardService::SetMotionOneshot();
    CardService::Enable();
}

void JudgedCards::BeginQuestion()
{
    if (!mJudged.empty())
        mLeftOver = std::exchange(mJudged, {});
}

void JudgedCards::Notice(const Cards& cards)
{
    KeepOnly(mLeftOver, cards);
    KeepOnly(mJudged, cards);
}

void JudgedCards::Judge(const Cards& cards)
{
    KeepOnly(mLeftOver, cards);
    mJudged = cards;
}

bool JudgedCards::IsLeftOver(const Card& card) const
{
    return std::ranges::any_of(mLeftOver, std::bind_front(&Card::SameAs, &card));
}

bool JudgedCards::IsAnswer(const Cards& cards, bool isRight)
{
    const bool isUnchanged = CardService::IsCardsPositionUnchanged(mJudged, cards);
    Judge(cards);
    const bool wasRight = std::exchange(mWasRight, isRight);
    if (isRight)
        return !(isUnchanged && wasRight);
    return !isUnchanged && !std::ranges::all_of(cards, std::bind_front(&JudgedCards::IsLeftOver, this));
}

JudgedCards::Cards JudgedCards::AnswerAmong(const Cards& cards, const std::function<bool(const Cards&)>& isRight)
{
    Cards answer = cards;
    const bool isRightAsItLies = isRight(cards);
    if (!isRightAsItLies)
        std::erase_if(answer, std::bind_front(&JudgedCards::IsLeftOver, this));
    return IsAnswer(cards, isRightAsItLies || (!answer.empty() && isRight(answer))) ? answer : Cards();
}

} // namespace Zelto
