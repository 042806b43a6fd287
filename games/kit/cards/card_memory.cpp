#include "games/kit/cards/card_memory.h"

#include <algorithm>
#include <set>

namespace Zelto {
namespace {

// From middle to middle, in cards.
constexpr float kLeastPush = 0.05f, kOnHeap = 0.9f;

bool Overlap(float most, const CardMemory::Card& card, const CardMemory::Card& other)
{
    const Vec2 way = CardRows::Way(card, other);
    return std::abs(way.x) < most && std::abs(way.y) < most;
}

} // namespace

CardMemory& CardMemory::Of(Deck deck)
{
    static std::array<CardMemory, 4> memories;
    return memories[int(deck)];
}

void CardMemory::Watch()
{
    CardService::SetRecognitionMode(CardService::RECOGNITION_MODE_MOTION);
    CardService::SetMotionOneshot();
    CardService::Enable();
}

void CardMemory::Notice(const Cards& cards)
{
    const bool wasEmpty = mLying.empty();
    for (Known& known : mKnown)
        ++known.looksAway;
    const auto see = [this](Known& known, const Card& card) {
        mHasPushed |= known.looksAway > 1 || Length(CardRows::Way(known.card, card)) > kLeastPush;
        known.looksAway = 0;
        known.card = card;
    };
    bool hasStayed = false;
    const auto isThere = [&](const Card& card) {
        const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
        if (known == mKnown.end())
            return false;
        hasStayed = true;
        known->isJudged &= known->looksAway == 1 || IsUnder(mLying, *known);
        known->isAside |= known->isLeftOver && known->looksAway > 1;
        mHasChanged |= known->looksAway > 1; // Lifted, and laid back.
        see(*known, card);
        return true;
    };
    std::vector<Known*> tidied;
    const auto isPushed = [&](const Card& card) {
        const auto known = std::ranges::find_if(mKnown, [&](const Known& one) {
            return one.card.text == card.text && (one.looksAway == 1 || (one.looksAway == 2 && one.isLeftOver));
        });
        if (known == mKnown.end() || wasEmpty)
            return false;
        if (known->isLeftOver || known->isAside)
            tidied.push_back(&*known);
        known->isAside |= known->isLeftOver || !CardRows::AreNeighbours(known->card, card);
        see(*known, card);
        return true;
    };
    Cards come = cards;
    std::erase_if(come, isThere);
    std::erase_if(come, isPushed);

    const bool haveGone =
        std::ranges::any_of(mKnown, [&](const Known& known) { return known.looksAway == 1 && !IsUnder(cards, known); });
    if (haveGone && !hasStayed) // The table may have been cleared, and others laid.
        for (Known* known : tidied)
            known->isLeftOver = false;
    std::vector<Known> laid;
    for (const Card& card : come) {
        const bool isOnHeap = std::ranges::any_of(mKnown, [&](const Known& known) {
            return known.isLeftOver && known.looksAway == 0 && Overlap(kOnHeap, known.card, card);
        });
        laid.push_back({.card = card, .isAside = isOnHeap || tidied.size() >= come.size()});
    }
    mHasChanged |= haveGone || !laid.empty();
    mIsTouched |= mHasChanged || mHasPushed;
    std::ranges::move(laid, std::back_inserter(mKnown));
    std::erase_if(mKnown, [&](const Known& known) { return known.looksAway > 1 && !IsUnder(cards, known); });
    mLying = cards;
    if (std::exchange(mIsFirstLook, false))
        for (Known& known : mKnown)
            known.isLeftOver = true;
}

void CardMemory::Judge()
{
    mHasPushed = false;
    for (Known& known : mKnown)
        known.isJudged |= known.looksAway == 0;
}

void CardMemory::BeginQuestion()
{
    mWasRight = mIsTouched = false;
    for (Known& known : mKnown)
        known.isLeftOver |= std::exchange(known.isJudged, false) || IsUnder(mLying, known);
}

bool CardMemory::IsAnswer(bool isRight)
{
    const bool isNew = std::exchange(mHasChanged, false) && !Laid().empty();
    const bool wasRight = std::exchange(mWasRight, isRight);
    Judge();
    return isNew || (isRight && !wasRight);
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    const Cards right = RightAmong(isRight);
    return !IsAnswer(!right.empty()) ? Cards() : right.empty() ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    if (!mIsTouched)
        return isRight(mLying) ? mLying : Cards();
    for (const Cards& all : {mLying, Laid()})
        if (!all.empty() && isRight(all))
            return all;
    const Cards last = New();
    if (last.empty() && !mHasPushed)
        return {};
    Cards touched = mLying;
    std::erase_if(touched, std::bind_front(&CardMemory::IsUntouched, this));
    std::vector<Cards> some = CardRows::ChoicesOf(touched);
    for (const Card& card : touched)
        some.push_back(CardRows::WithJoined({card}, mLying, CardRows::AreNeighbours));
    const auto right = std::ranges::find_if(some, [&](const Cards& cards) {
        return !cards.empty() && CardRows::Without(cards, last).empty() && isRight(cards);
    });
    return right == some.end() ? Cards() : *right;
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const Known& known : mKnown)
        if (!known.isLeftOver && IsUnder(mLying, known))
            under.push_back(known.card);
    return under;
}

bool CardMemory::HidesAnswer(const Check& isRight) const
{
    return std::ranges::any_of(CardRows::ChoicesOf(mLying), [&](const Cards& some) {
        return some.size() < mLying.size() && !Without(&Known::isLeftOver, some).empty() && isRight(some);
    });
}

bool CardMemory::LieAmongOthers(const std::vector<int>& numbers) const
{
    std::multiset<std::string> asked, lying;
    for (const int number : numbers)
        asked.insert(std::to_string(number));
    for (const Card& card : mLying)
        lying.insert(card.text);
    return lying.size() > asked.size() && std::ranges::includes(lying, asked);
}

bool CardMemory::IsUnder(const Cards& cards, const Known& known)
{
    return known.looksAway > 0 && std::ranges::any_of(cards, std::bind_front(Overlap, kOnHeap, known.card));
}

bool CardMemory::Is(bool Known::*mark, const Card& card) const
{
    return std::ranges::any_of(
        mKnown, [&](const Known& known) { return known.looksAway == 0 && known.*mark && known.card.SameAs(card); });
}

CardMemory::Cards CardMemory::Without(bool Known::*mark, Cards cards) const
{
    std::erase_if(cards, [&](const Card& card) { return Is(mark, card); });
    return cards;
}

} // namespace Zelto
