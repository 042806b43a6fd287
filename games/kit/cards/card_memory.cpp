#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {

CardMemory CardMemory::Letters, CardMemory::Numbers, CardMemory::Math, CardMemory::Food;

void CardMemory::Notice(const Cards& cards)
{
    Cards come = cards;
    std::vector<Known> missing;
    for (const Known& known : std::exchange(mKnown, {})) {
        const auto card = std::ranges::find_if(come, std::bind_front(&Card::SameAs, &known.card));
        if (card == come.end()) {
            missing.push_back(known);
            continue;
        }
        mHasTouched |= known.looksAway > 0;
        mKnown.push_back({known.card, known.standing});
        come.erase(card);
    }

    // If hardly any is left, and none in its place, the table was cleared and others may have been laid.
    const bool isCleared = mKnown.empty() && missing.size() > 2 * come.size(), wasEmpty = mLying.empty();
    bool isTidied = std::exchange(mIsFirstLook, false);
    std::erase_if(missing, [&](const Known& known) {
        const auto card = std::ranges::find(come, known.card.text, &Card::text);
        if (card == come.end() || known.looksAway > 1 || wasEmpty)
            return false;
        const bool isNudged = !known.IsOld() && CardRows::AreNeighbours(known.card, *card);
        const Standing aside = known.IsOld() && !isCleared ? Standing::Touched : Standing::PutAside;
        mKnown.push_back({*card, isNudged ? known.standing : aside});
        mHasTouched = true;
        isTidied |= !isNudged;
        come.erase(card);
        return true;
    });

    for (const Card& card : come) {
        const auto liesOnIt = [&](const Known& known) { return known.IsOld() && CardRows::Overlap(known.card, card); };
        const bool isNew = !isTidied && std::ranges::none_of(mKnown, liesOnIt);
        mKnown.push_back({card, isNew ? Standing::New : Standing::PutAside});
        mHasChanged = true;
    }
    for (const Known& known : missing) {
        const bool isUnder = std::ranges::any_of(cards, std::bind_front(CardRows::Overlap, known.card));
        const bool hasGone = !isUnder && known.looksAway == 0;
        mHasChanged |= hasGone;
        if (isUnder || (hasGone && known.standing <= Standing::PutAside))
            mKnown.push_back({known.card, known.standing, known.looksAway + 1});
    }
    mLying = cards;
}

bool CardMemory::TakeAnswer()
{
    for (Known& known : mKnown)
        if (known.standing == Standing::New)
            known.standing = Standing::Answered;
    mHasTouched = false;
    return std::exchange(mHasChanged, false) && !Laid().empty();
}

void CardMemory::BeginQuestion()
{
    for (Known& known : mKnown)
        if (known.standing != Standing::New) { // What was put aside may have been laid for this one already.
            const bool isSure = known.standing != Standing::PutAside && known.looksAway == 0;
            known.standing = isSure ? Standing::LeftOver : Standing::Touched;
        }
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    const Cards right = RightAmong(isRight);
    return TakeAnswer() && right.empty() ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    for (const Cards& all : {Laid(), mLying})
        if (!all.empty() && isRight(all))
            return all;
    const Cards last = New(), touched = LyingSince(Standing::Touched);
    if (last.empty() && !mHasTouched)
        return {};
    std::vector<Cards> answers = CardRows::ChoicesOf(touched);
    for (const Card& card : touched)
        answers.push_back(CardRows::WithJoined({card}, mLying, CardRows::AreNeighbours));
    for (const Cards& some : answers)
        if (CardRows::Without(last, some).empty() && isRight(some))
            return some;
    return {};
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const Known& known : mKnown)
        if (known.standing >= Standing::Answered && known.looksAway > 0)
            under.push_back(known.card);
    return under;
}

CardMemory::Cards CardMemory::LyingSince(Standing standing) const
{
    Cards cards = mLying;
    std::erase_if(cards, [&](const Card& card) { return StandingOf(card) < standing; });
    return cards;
}

CardMemory::Standing CardMemory::StandingOf(const Card& card) const
{
    const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
    return known == mKnown.end() ? Standing::New : known->standing;
}

} // namespace Zelto
