#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {

CardMemory CardMemory::Letters, CardMemory::Numbers, CardMemory::Math, CardMemory::Food;

void CardMemory::Compare(const Cards& cards)
{
    const auto isShownBy = [&](const Table& table) {
        return cards.size() == table.lying.size() && CardRows::Without(cards, table.lying).empty();
    };
    mIsSure = isShownBy(mNow);
    if (mIsSure)
        mSure = mNow;
    else
        mNow = isShownBy(mSure) ? mSure : mSure.After(cards);
    mLying = cards;
}

CardMemory::Table CardMemory::Table::After(const Cards& cards) const
{
    Table now{.lying = cards, .isAnswered = isAnswered, .hasTouched = hasTouched};
    Cards come = cards;
    std::vector<Known> missing;
    for (Known one : known) {
        if (one.standing == Standing::New && isAnswered)
            one.standing = Standing::Answered;
        const auto card = std::ranges::find_if(come, std::bind_front(&Card::SameAs, &one.card));
        if (card == come.end()) {
            missing.push_back(one);
            continue;
        }
        now.hasTouched |= one.isHidden;
        now.known.push_back({*card, one.standing});
        come.erase(card);
    }

    // If none is in its place, and many more or fewer lie there now, the table was cleared and others have been laid.
    const auto [fewer, more] = std::minmax({missing.size(), come.size()});
    const bool isCleared = now.known.empty() && more > 2 * fewer;
    bool isTidied = false;
    std::erase_if(missing, [&](const Known& one) {
        const auto card = std::ranges::find(come, one.card.text, &Card::text);
        const auto layOnIt = [&](const Known& other) {
            return !other.isHidden && CardRows::Overlap(other.card, *card);
        };
        const bool mayBeGone = one.isHidden && one.standing == Standing::Touched;
        if (card == come.end() || (mayBeGone && std::ranges::none_of(known, layOnIt)))
            return false;
        const bool isNudged = !one.IsOld() && CardRows::AreNeighbours(one.card, *card);
        const Standing aside = one.IsOld() && !isCleared ? Standing::Touched : Standing::PutAside;
        now.known.push_back({*card, isNudged ? one.standing : aside});
        isTidied |= !isNudged && !isCleared;
        now.hasTouched = true;
        come.erase(card);
        return true;
    });

    for (const Card& card : come) {
        const auto liesOnIt = [&](const Known& one) { return one.IsOld() && CardRows::Overlap(one.card, card); };
        const bool isNew = !isTidied && std::ranges::none_of(now.known, liesOnIt);
        now.known.push_back({card, isNew ? Standing::New : Standing::PutAside});
        now.isAnswered = false;
    }
    for (const Known& one : missing) {
        const bool isUnder = std::ranges::any_of(cards, std::bind_front(CardRows::Overlap, one.card));
        now.isAnswered &= isUnder || one.isHidden;
        if (isUnder || (one.IsOld() && !one.isHidden))
            now.known.push_back({one.card, isUnder ? one.standing : Standing::Touched, true});
    }
    return now;
}

bool CardMemory::TakeChange()
{
    const bool hasChanged = !std::exchange(mNow.isAnswered, true);
    mNow.hasTouched = false;
    mSure = mNow;
    return hasChanged;
}

void CardMemory::BeginQuestion()
{
    for (Known& known : mNow.known)
        if (mNow.isAnswered || known.standing == Standing::Answered)
            known.standing = known.isHidden ? Standing::Touched : Standing::LeftOver;
    mSure = mNow;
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
        if (known.isHidden && known.standing >= Standing::Answered)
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
