#include "games/kit/cards/judged_cards.h"

#include <set>

namespace Zelto {
namespace {

bool LiesAmong(const JudgedCards::Cards& cards, const JudgedCards::Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(&JudgedCards::Card::SameAs, &card));
}

void KeepOnly(JudgedCards::Cards& remembered, const JudgedCards::Cards& seen)
{
    std::erase_if(remembered, [&](const auto& card) { return !LiesAmong(seen, card); });
}

JudgedCards::Cards Without(JudgedCards::Cards cards, const JudgedCards::Cards& others)
{
    std::erase_if(cards, std::bind_front(LiesAmong, others));
    return cards;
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
    mLying = cards;
    if (std::exchange(mIsFirstLook, false)) {
        mLeftOver = cards;
        mJudged = {};
    }
    KeepOnly(mLeftOver, cards);
    KeepOnly(mJudged, cards);
}

void JudgedCards::Judge(const Cards& cards)
{
    mIsFirstLook = false;
    KeepOnly(mLeftOver, cards);
    mLying = mJudged = cards;
}

bool JudgedCards::IsLeftOver(const Card& card) const
{
    return LiesAmong(mLeftOver, card);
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

bool JudgedCards::LieAmongOthers(const std::vector<int>& numbers) const
{
    std::multiset<std::string> asked, lying;
    for (const int number : numbers)
        asked.insert(std::to_string(number));
    for (const Card& card : mLying)
        lying.insert(card.text);
    return lying.size() > asked.size() && std::ranges::includes(lying, asked);
}

JudgedCards::Cards JudgedCards::RightAmong(const Cards& cards, const Check& isRight) const
{
    const Cards laid = Without(cards, mLeftOver), newest = Without(laid, mJudged);
    for (const Cards& answer : {cards, laid, newest})
        if (!answer.empty() && isRight(answer))
            return answer;
    return {};
}

JudgedCards::Cards JudgedCards::AnswerAmong(const Cards& cards, const Check& isRight)
{
    const Cards right = RightAmong(cards, isRight);
    if (!IsAnswer(cards, !right.empty()))
        return {};
    return right.empty() ? Without(cards, mLeftOver) : right;
}

} // namespace Zelto
