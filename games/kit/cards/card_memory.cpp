#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {
namespace {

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
    for (Known& known : mKnown)
        ++known.looksAway;
    const auto isThere = [this](const Card& card) {
        const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
        if (known == mKnown.end())
            return false;
        known->isJudged &= known->looksAway == 1;
        known->looksAway = 0;
        known->card = card; // It may be pushed on bit by bit.
        return true;
    };
    bool isTidied = false;
    const auto isPushed = [&](const Card& card) {
        const auto known = std::ranges::find_if(mKnown, [&](const Known& one) {
            return one.card.text == card.text && (one.looksAway == 1 || (one.looksAway == 2 && one.isLeftOver));
        });
        if (known == mKnown.end())
            return false;
        isTidied |= known->isLeftOver;
        known->isAside |= !CardRows::AreNeighbours(known->card, card);
        known->looksAway = 0;
        known->card = card;
        return true;
    };
    Cards come = cards;
    std::erase_if(come, isThere);
    std::erase_if(come, isPushed);

    std::vector<Known> laid;
    for (const Card& card : come) {
        const bool isOnHeap = std::ranges::any_of(mKnown, [&](const Known& known) {
            return known.isLeftOver && known.looksAway == 0 && Overlap(1, known.card, card);
        });
        laid.push_back({.card = card, .isAside = isTidied || isOnHeap});
    }
    mHasChanged |= !laid.empty() || std::ranges::count(mKnown, 1, &Known::looksAway) > 0;
    std::ranges::move(laid, std::back_inserter(mKnown));
    std::erase_if(mKnown, [&](const Known& known) {
        return cards.empty() || (known.looksAway > 1 && !known.isLeftOver && !IsUnder(cards, known));
    });
    mLying = cards;
}

void CardMemory::Judge()
{
    for (Known& known : mKnown)
        known.isJudged = known.looksAway == 0;
}

void CardMemory::BeginQuestion()
{
    for (Known& known : mKnown)
        known.isLeftOver |= std::exchange(known.isJudged, false) || IsUnder(mLying, known);
}

bool CardMemory::IsAnswer(const Cards& cards, bool isRight)
{
    Notice(cards);
    Judge();
    const bool isNew = std::exchange(mHasChanged, false) && !Laid().empty();
    const bool wasRight = std::exchange(mWasRight, isRight);
    return isNew || (isRight && !wasRight);
}

bool CardMemory::LiesAmong(const Cards& cards, const Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(&Card::SameAs, &card));
}

bool CardMemory::IsUnder(const Cards& cards, const Known& known)
{
    return known.looksAway > 0 && std::ranges::any_of(cards, std::bind_front(Overlap, 0.5f, known.card));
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
