#include "games/kit/cards/card_memory.h"

#include <algorithm>
#include <optional>
#include <set>

namespace Zelto {
namespace {

// From middle to middle, in cards.
constexpr float kLeastPush = 0.05f, kOverlap = 0.9f;

bool Overlap(const CardMemory::Card& card, const CardMemory::Card& other)
{
    const Vec2 way = CardRows::Way(card, other);
    return std::abs(way.x) < kOverlap && std::abs(way.y) < kOverlap;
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
    const auto [stayed, pushed, laid, gone] = Compare(cards);
    mKnown.clear();
    for (const auto& [known, card] : stayed) {
        mHasPushed |= known.looksAway > 0 || Length(CardRows::Way(known.card, card)) > kLeastPush;
        mKnown.push_back({card, known.standing});
    }
    mHasPushed |= !pushed.empty();
    // Then others may have been laid.
    const bool isCleared = stayed.empty() && gone.size() > pushed.size() + laid.size();
    bool isTidied = false;
    for (const auto& [known, card] : pushed) {
        const bool isOld = known.standing <= Standing::Moved, isInRow = CardRows::AreNeighbours(known.card, card);
        const Standing standing = isOld && !isCleared  ? Standing::Moved
                                  : isOld || !isInRow ? Standing::PutAside
                                                       : known.standing;
        mKnown.push_back({card, standing});
        isTidied |= standing <= Standing::PutAside;
    }
    const std::vector<Known> seen = mKnown;
    for (const Card& card : laid) {
        const bool isOnOld = std::ranges::any_of(seen, [&](const Known& known) {
            return known.standing <= Standing::Moved && Overlap(card, known.card);
        });
        mKnown.push_back({card, isTidied || isOnOld ? Standing::PutAside : Standing::New});
    }
    mHasChanged |= !laid.empty();
    for (const Known& known : gone) {
        const bool isUnder = std::ranges::any_of(cards, std::bind_front(Overlap, known.card));
        const bool isMissed = !isUnder && known.looksAway == 0;
        mHasChanged |= isMissed;
        if (isUnder || (isMissed && known.standing <= Standing::PutAside)) // A hand may hide what it pushes.
            mKnown.push_back({known.card, std::max(known.standing, Standing::Moved), known.looksAway + 1});
    }
    mLying = cards;
    if (std::exchange(mIsFirstLook, false))
        for (Known& known : mKnown)
            known.standing = Standing::LeftOver;
}

CardMemory::Changes CardMemory::Compare(const Cards& cards) const
{
    Changes changes{.gone = mKnown};
    const auto find = [&](Cards& among, auto& found, const auto& isIt) {
        std::erase_if(among, [&](const Card& card) {
            const auto known = std::ranges::find_if(changes.gone, [&](const Known& one) { return isIt(one, card); });
            if (known == changes.gone.end())
                return false;
            found.push_back({*known, card});
            changes.gone.erase(known);
            return true;
        });
    };
    changes.laid = cards;
    find(changes.laid, changes.stayed, [](const Known& known, const Card& card) { return known.card.SameAs(card); });
    if (!mLying.empty())
        find(changes.laid, changes.pushed, [](const Known& known, const Card& card) {
            return known.card.text == card.text && known.looksAway < 2;
        });
    return changes;
}

void CardMemory::Judge()
{
    mHasPushed = false;
    for (Known& known : mKnown)
        if (known.standing == Standing::New && known.looksAway == 0)
            known.standing = Standing::Answered;
}

void CardMemory::BeginQuestion()
{
    mWasRight = false;
    for (Known& known : mKnown)
        if (known.standing == Standing::Answered)
            known.standing = Standing::LeftOver;
        else if (known.standing == Standing::PutAside)
            known.standing = Standing::Moved;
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
    for (const Cards& all : {mLying, Laid()})
        if (!all.empty() && isRight(all))
            return all;
    const Cards last = New();
    if (last.empty() && !mHasPushed)
        return {};
    Cards touched = mLying;
    std::erase_if(touched, std::bind_front(&CardMemory::Is, this, Standing::LeftOver));
    std::vector<Cards> some = CardRows::ChoicesOf(touched);
    for (const Card& card : touched)
        some.push_back(CardRows::WithJoined({card}, mLying, CardRows::AreNeighbours));
    const auto right = std::ranges::find_if(some, [&](const Cards& cards) {
        return !cards.empty() && CardRows::Without(cards, last).empty() && isRight(cards);
    });
    return right == some.end() ? Cards() : *right;
}

bool CardMemory::HidesAnswer(const Check& isRight) const
{
    return std::ranges::any_of(CardRows::ChoicesOf(mLying), [&](const Cards& some) {
        return some.size() < mLying.size() && !std::ranges::all_of(some, std::bind_front(&CardMemory::IsOld, this)) && isRight(some);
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

bool CardMemory::Is(Standing standing, const Card& card) const
{
    return std::ranges::any_of(mKnown, [&](const Known& known) {
        return known.looksAway == 0 && known.standing == standing && known.card.SameAs(card);
    });
}

CardMemory::Cards CardMemory::Laid() const
{
    Cards cards = mLying;
    std::erase_if(cards, [&](const Card& card) { return !Is(Standing::Answered, card) && !Is(Standing::New, card); });
    return cards;
}

CardMemory::Cards CardMemory::New() const
{
    Cards cards = mLying;
    std::erase_if(cards, [&](const Card& card) { return !Is(Standing::New, card); });
    return cards;
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const Known& known : mKnown)
        if (known.standing >= Standing::Answered && known.looksAway > 0 && std::ranges::any_of(mLying, std::bind_front(Overlap, known.card)))
            under.push_back(known.card);
    return under;
}

} // namespace Zelto
