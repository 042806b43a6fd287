#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {

CardMemory CardMemory::Letters, CardMemory::Numbers, CardMemory::Math, CardMemory::Food;

void CardMemory::Settle()
{
    const bool wasEmpty = std::exchange(mWasEmpty, mLying.empty());
    if (std::ranges::is_permutation(mLying, mSettled, &Card::SameAs))
        return;
    for (Known& known : mKnown)
        if (known.standing == Standing::New && !mHasChanged) // It has been answered since.
            known.standing = Standing::Answered;
    const Cards before = std::exchange(mSettled, mLying);
    std::vector<Known> missing = std::exchange(mKnown, {});
    Cards come;
    for (const Card& card : mSettled) {
        const auto known = std::ranges::find_if(missing, std::bind_front(&Card::SameAs, &card), &Known::card);
        if (known == missing.end()) {
            come.push_back(card);
            continue;
        }
        mKnown.push_back({card, known->standing});
        mHasTouched |= known->isHidden;
        missing.erase(known);
    }

    if (wasEmpty && mKnown.empty() &&
        !come.empty()) // A hand that had only hidden them would have left one in its place.
        missing.clear();

    // If none is in its place, and far fewer lie there now, the table was cleared and others have been laid.
    const bool isCleared = mKnown.empty() && missing.size() > 2 * come.size();
    bool isTidied = false;
    std::erase_if(missing, [&](const Known& one) {
        const auto card = std::ranges::find(come, one.card.text, &Card::text);
        const bool mayBeGone = one.isHidden && one.standing == Standing::Touched;
        if (card == come.end() ||
            (mayBeGone && std::ranges::none_of(before, std::bind_front(CardRows::Overlap, *card))))
            return false;
        const bool isNudged = !one.IsOld() && CardRows::AreNeighbours(one.card, *card);
        const Standing aside = one.IsOld() && !isCleared ? Standing::Touched : Standing::PutAside;
        mKnown.push_back({*card, isNudged ? one.standing : aside});
        isTidied |= !isNudged && !isCleared;
        mHasTouched = true;
        come.erase(card);
        return true;
    });

    for (const Card& card : come) {
        const auto liesOnIt = [&](const Known& one) { return one.IsOld() && CardRows::Overlap(one.card, card); };
        const bool isNew = !isTidied && std::ranges::none_of(mKnown, liesOnIt);
        mKnown.push_back({card, isNew ? Standing::New : Standing::PutAside});
        mHasChanged = true;
    }
    for (const Known& one : missing) {
        const bool isUnder = std::ranges::any_of(mSettled, std::bind_front(CardRows::Overlap, one.card));
        mHasChanged |= !isUnder && !one.isHidden;
        if (isUnder || (one.IsOld() && !one.isHidden))
            mKnown.push_back({one.card, isUnder ? one.standing : Standing::Touched, true});
    }
}

void CardMemory::BeginQuestion()
{
    for (Known& known : mKnown)
        if (!mHasChanged || known.standing == Standing::Answered)
            known.standing = known.isHidden ? Standing::Touched : Standing::LeftOver;
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    const Cards right = RightAmong(isRight);
    return (mIsSure || !right.empty()) && TakeAnswer() && right.empty() ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    const Cards last = mIsSure ? New() : CardRows::Without(Lying(), mSettled);
    const Cards touched = last.empty() && !mHasTouched ? Cards() : LyingSince(Standing::Touched);
    std::vector<Cards> answers = CardRows::ChoicesOf(touched);
    answers.insert(answers.begin(), {Laid(), Lying()});
    for (const Card& card : touched)
        answers.push_back(CardRows::WithJoined({card}, Lying(), CardRows::AreNeighbours));
    for (const Cards& some : answers)
        if (!some.empty() && CardRows::Without(last, some).empty() && isRight(some))
            return some;
    return {};
}

CardMemory::Cards CardMemory::Under() const
{
    Cards under;
    for (const auto& [card, standing, isHidden] : mKnown)
        if (standing >= Standing::Answered && !CardRows::Has(mLying, card) &&
            std::ranges::any_of(mLying, std::bind_front(CardRows::Overlap, card)))
            under.push_back(card);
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
    const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
    const bool isMore = mLying.size() > mSettled.size(); // Else it may have been pushed there.
    return known != mKnown.end() ? known->standing : isMore ? Standing::New : Standing::PutAside;
}

} // namespace Zelto
