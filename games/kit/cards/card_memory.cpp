#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {

CardMemory CardMemory::Letters, CardMemory::Numbers, CardMemory::Math, CardMemory::Food;

void CardMemory::Compare(const Cards& cards, bool isSameTable)
{
    if (!isSameTable) {
        Settle();
        mBefore = mNow;
    }
    mIsSure = AreAlike(cards, mNow.lying);
    mNow = mBefore.After(cards);
}

bool CardMemory::AreAlike(const Cards& cards, const Cards& others)
{
    return cards.size() == others.size() && CardRows::Without(cards, others).empty();
}

void CardMemory::Settle()
{
    if (!mAnswered)
        return;
    for (Known& known : mNow.known)
        if (known.standing == Standing::New && CardRows::Has(*mAnswered, known.card))
            known.standing = Standing::Answered;
    if (AreAlike(*mAnswered, mNow.lying))
        mNow.hasChanged = mNow.hasTouched = false;
    mAnswered.reset();
}

CardMemory::Table CardMemory::Table::After(const Cards& cards) const
{
    Table now{.lying = cards, .hasChanged = hasChanged, .hasTouched = hasTouched};
    Cards come = cards;
    std::vector<Known> missing;
    for (const Known& one : known) {
        const auto card = std::ranges::find_if(come, std::bind_front(&Card::SameAs, &one.card));
        if (card == come.end()) {
            missing.push_back(one);
            continue;
        }
        now.hasTouched |= one.looksAway > 0;
        now.known.push_back({one.card, one.standing});
        come.erase(card);
    }

    // If hardly any is left, and none in its place, the table was cleared and others may have been laid.
    const bool isCleared = now.known.empty() && missing.size() > 2 * come.size();
    bool isTidied = isFirstLook;
    std::erase_if(missing, [&](const Known& one) {
        const auto card = std::ranges::find(come, one.card.text, &Card::text);
        const auto isNewBesideIt = [&](const Card& other) {
            return CardRows::AreNeighbours(*card, other) && !std::ranges::count(known, other.text, &Known::Text);
        };
        if (card == come.end() || one.looksAway > 1 || lying.empty() ||
            (one.looksAway > 0 && std::ranges::any_of(come, isNewBesideIt))) // It was lifted, and laid with that.
            return false;
        const bool isNudged = !one.IsOld() && CardRows::AreNeighbours(one.card, *card);
        const Standing aside = one.IsOld() && !isCleared ? Standing::Touched : Standing::PutAside;
        now.known.push_back({*card, isNudged ? one.standing : aside});
        now.hasTouched = true;
        isTidied |= !isNudged;
        come.erase(card);
        return true;
    });

    for (const Card& card : come) {
        const auto liesOnIt = [&](const Known& one) { return one.IsOld() && CardRows::Overlap(one.card, card); };
        const bool isNew = !isTidied && std::ranges::none_of(now.known, liesOnIt);
        now.known.push_back({card, isNew ? Standing::New : Standing::PutAside});
        now.hasChanged = true;
    }
    for (const Known& one : missing) {
        const bool isUnder = std::ranges::any_of(cards, std::bind_front(CardRows::Overlap, one.card));
        const bool hasGone = !isUnder && one.looksAway == 0;
        now.hasChanged |= hasGone;
        if (isUnder || (hasGone && one.standing <= Standing::PutAside))
            now.known.push_back({one.card, one.standing, one.looksAway + 1});
    }
    return now;
}

bool CardMemory::TakeChange()
{
    const bool isTaken = mAnswered && AreAlike(*mAnswered, mNow.lying);
    mAnswered = mNow.lying;
    return !isTaken && mNow.hasChanged;
}

void CardMemory::BeginQuestion()
{
    Settle();
    if (mIsSure)
        mBefore = mNow;
    for (Table* table : {&mBefore, &mNow})
        for (Known& known : table->known)
            if (known.standing != Standing::New) { // What was put aside may have been laid for this one already.
                const bool isSure = known.standing != Standing::PutAside && known.looksAway == 0;
                known.standing = isSure ? Standing::LeftOver : Standing::Touched;
            }
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    const Cards right = RightAmong(isRight);
    return (mIsSure || !right.empty()) && TakeAnswer() && right.empty() ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    for (const Cards& all : {Laid(), Lying()})
        if (!all.empty() && isRight(all))
            return all;
    const Cards last = New(), touched = LyingSince(Standing::Touched);
    if (last.empty() && !mNow.hasTouched)
        return {};
    std::vector<Cards> answers = CardRows::ChoicesOf(touched);
    for (const Card& card : touched)
        answers.push_back(CardRows::WithJoined({card}, Lying(), CardRows::AreNeighbours));
    for (const Cards& some : answers)
        if (CardRows::Without(last, some).empty() && isRight(some))
            return some;
    return {};
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const Known& known : mNow.known)
        if (known.standing >= Standing::Answered && known.looksAway > 0)
            under.push_back(known.card);
    return under;
}

CardMemory::Cards CardMemory::LyingSince(Standing standing) const
{
    Cards cards = Lying();
    std::erase_if(cards, [&](const Card& card) { return StandingOf(card) < standing; });
    return cards;
}

CardMemory::Standing CardMemory::StandingOf(const Card& card) const
{
    const auto known = std::ranges::find_if(mNow.known, [&](const Known& one) { return one.card.SameAs(card); });
    return known == mNow.known.end() ? Standing::New : known->standing;
}

} // namespace Zelto
