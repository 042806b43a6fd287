#include "games/kit/cards/judged_cards.h"

#include <set>

namespace Zelto {
namespace {

constexpr size_t kMostToCombine = 10; ///< Each more doubles the time.

bool LiesAmong(const JudgedCards::Cards& cards, const JudgedCards::Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(&JudgedCards::Card::SameAs, &card));
}

void KeepOnly(JudgedCards::Cards& remembered, const JudgedCards::Cards& seen)
{
    std::erase_if(remembered, [&](const auto& card) { return !LiesAmong(seen, card); });
}

/// Another card lies where this one was last seen.
bool IsCovered(const JudgedCards::Cards& seen, const JudgedCards::Card& card)
{
    const auto place = JudgedCards::Card::GetRect(card.coordinates);
    return std::ranges::any_of(seen, [&](const JudgedCards::Card& other) {
        const auto above = JudgedCards::Card::GetRect(other.coordinates);
        return std::abs(above.CenterX() - place.CenterX()) < place.Width() / 2 &&
               std::abs(above.CenterY() - place.CenterY()) < place.Height() / 2;
    });
}

JudgedCards::Cards Without(JudgedCards::Cards cards, const JudgedCards::Cards& others)
{
    std::erase_if(cards, std::bind_front(LiesAmong, others));
    return cards;
}

std::multiset<std::string> FacesOf(const JudgedCards::Cards& cards)
{
    std::multiset<std::string> faces;
    for (const JudgedCards::Card& card : cards)
        faces.insert(card.text);
    return faces;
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
    std::ranges::copy(Without(mLying, mOld), std::back_inserter(mOld));
    if (!mJudged.empty())
        mLeftOver = std::exchange(mJudged, {});
}

/// One that is gone from its place and turns up at another in the same reading has only been pushed aside, and one that
/// is covered lies there still. What turns up elsewhere later has been laid anew.
void JudgedCards::FollowOld(const Cards& cards)
{
    Cards come = Without(Without(cards, mLying), mOld), still;
    for (const Card& old : mOld) {
        const auto seen = std::ranges::find_if(cards, std::bind_front(&Card::SameAs, &old));
        const auto moved = LiesAmong(mLying, old) ? std::ranges::find(come, old.text, &Card::text) : come.end();
        if (seen != cards.end()) {
            still.push_back(*seen); // It may be pushed on bit by bit.
        } else if (moved != come.end()) {
            still.push_back(*moved);
            come.erase(moved);
        } else if (IsCovered(cards, old)) {
            still.push_back(old);
        }
    }
    mOld = std::move(still);
}

void JudgedCards::Notice(const Cards& cards)
{
    FollowOld(cards);
    mLying = cards;
    if (std::exchange(mIsFirstLook, false)) {
        mOld = mLeftOver = cards;
        mJudged = {};
    }
    KeepOnly(mLeftOver, cards);
    KeepOnly(mJudged, cards);
}

void JudgedCards::Judge(const Cards& cards)
{
    mIsFirstLook = false;
    FollowOld(cards);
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
    std::multiset<std::string> asked;
    for (const int number : numbers)
        asked.insert(std::to_string(number));
    const std::multiset<std::string> lying = FacesOf(mLying);
    return lying.size() > asked.size() && std::ranges::includes(lying, asked);
}

JudgedCards::Cards JudgedCards::RightAmong(const Cards& cards, const Check& isRight) const
{
    const Cards laid = Without(cards, mLeftOver), fresh = Without(cards, mOld), newest = Without(laid, mJudged);
    for (const Cards& answer : {cards, laid, fresh, newest})
        if (!answer.empty() && isRight(answer))
            return answer;
    return fresh.empty() ? Cards() : RightWithSomeOld(cards, fresh.size(), isRight);
}

/// All new cards with as few old ones as possible. Which of two equal cards is the old one can't be seen, so either may
/// be.
JudgedCards::Cards JudgedCards::RightWithSomeOld(const Cards& cards, size_t newCount, const Check& isRight) const
{
    if (cards.size() > kMostToCombine)
        return {};
    const std::multiset<std::string> old = FacesOf(mOld);
    for (size_t count = newCount; count < cards.size(); ++count) {
        std::vector<bool> isChosen(cards.size());
        std::fill_n(isChosen.rbegin(), count, true);
        do {
            Cards answer, rest;
            for (size_t i = 0; i < cards.size(); ++i)
                (isChosen[i] ? answer : rest).push_back(cards[i]);
            if (std::ranges::includes(old, FacesOf(rest)) && isRight(answer))
                return answer;
        } while (std::next_permutation(isChosen.begin(), isChosen.end()));
    }
    return {};
}

JudgedCards::Cards JudgedCards::AnswerAmong(const Cards& cards, const Check& isRight)
{
    FollowOld(cards);
    const Cards right = RightAmong(cards, isRight);
    if (!IsAnswer(cards, !right.empty()))
        return {};
    return right.empty() ? Without(cards, mOld) : right;
}

} // namespace Zelto
