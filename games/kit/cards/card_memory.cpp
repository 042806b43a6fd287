#include "games/kit/cards/card_memory.h"

#include <algorithm>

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
    mHasChanged |= !laid.empty();
    mHasPushed |= !pushed.empty();
    mKnown.clear();
    for (const auto& [known, card] : stayed) {
        mHasPushed |= known.looksAway > 0 || Length(CardRows::Way(known.card, card)) > kLeastPush;
        mKnown.push_back({card, known.standing});
    }
    // Of a table that was cleared in one go, none is in its place and hardly any is left. Then others may have been
    // laid.
    const bool isCleared = stayed.empty() && gone.size() > pushed.size() + laid.size();
    bool isTidied = false;
    for (const auto& [known, card] : pushed) {
        const bool isOld = known.standing <= Standing::Moved;
        const bool isInRow = !isOld && CardRows::AreNeighbours(known.card, card);
        mKnown.push_back({card, isInRow ? known.standing : isOld && !isCleared ? Standing::Moved : Standing::PutAside});
        isTidied |= !isInRow;
    }
    for (const Card& card : laid) { // It may have lain under one that was pushed, or come to light in a heap.
        const bool isInHeap = std::ranges::any_of(
            mKnown, [&](const Known& known) { return known.standing <= Standing::Moved && Overlap(known.card, card); });
        mKnown.push_back({card, isTidied || isInHeap ? Standing::PutAside : Standing::New});
    }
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
        find(changes.laid, changes.pushed,
             [](const Known& known, const Card& card) { return known.card.text == card.text && known.looksAway < 2; });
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
    for (Known& known : mKnown)
        if (known.standing == Standing::Answered)
            known.standing = Standing::LeftOver;
        else if (known.standing == Standing::PutAside)
            known.standing = Standing::Moved;
}

bool CardMemory::IsAnswer(bool isRight)
{
    Judge();
    const bool hasChanged = std::exchange(mHasChanged, false);
    return isRight || (hasChanged && !Laid().empty());
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    const Cards right = RightAmong(isRight);
    return !IsAnswer(!right.empty()) ? Cards() : right.empty() ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    if (!mLying.empty() && isRight(mLying))
        return mLying;
    const Cards last = New();
    if (last.empty() && !mHasPushed)
        return {};
    const Cards touched = LyingSince(Standing::Moved);
    std::vector<Cards> answers = CardRows::ChoicesOf(touched);
    for (const Card& card : touched)
        answers.push_back(CardRows::WithJoined({card}, mLying, CardRows::AreNeighbours));
    const auto right = std::ranges::find_if(answers, [&](const Cards& some) {
        return !some.empty() && CardRows::Without(some, last).empty() && isRight(some);
    });
    return right == answers.end() ? Cards() : *right;
}

bool CardMemory::HidesAnswer(const Check& isRight) const
{
    return std::ranges::any_of(CardRows::ChoicesOf(mLying), [&](const Cards& some) {
        return !some.empty() && some.size() < mLying.size() && isRight(some);
    });
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const Known& known : mKnown)
        if (known.standing >= Standing::Answered && known.looksAway > 0)
            under.push_back(known.card);
    return under;
}

CardMemory::Standing CardMemory::StandingOf(const Card& card) const
{
    const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
    return known == mKnown.end() ? Standing::New : known->standing;
}

CardMemory::Cards CardMemory::LyingSince(Standing standing) const
{
    Cards cards = mLying;
    std::erase_if(cards, [&](const Card& card) { return StandingOf(card) < standing; });
    return cards;
}

} // namespace Zelto
