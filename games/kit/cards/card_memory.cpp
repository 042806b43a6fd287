/*
 * Compares the cards of a reading with those known before, and tells which were laid for the
 * question, which were only moved and which are old. Notice lets FollowView run before Settle, so
 * that a shifted view isn't taken for a change. Settle then pairs what is seen with what is known,
 * rebuilds mKnown and raises mHasChanged and mHasTouched. TakeChange clears both, and the search
 * for a right answer reads the standings and mHasTouched.
 */
#include "games/kit/cards/card_memory.h"

#include <algorithm>

namespace Zelto {

CardMemory CardMemory::Letters, CardMemory::Numbers, CardMemory::Math, CardMemory::Food;

namespace {

// In cards, both across and down.
constexpr float kFarthestPush = 1.2f;
/// So far a push by a twentieth of the view moves a letter. Who lays a single card anew seldom comes so close.
constexpr float kFarthestPushOfOne = 0.44f;

Vec2 MiddleOf(const CardMemory::Cards& cards)
{
    Vec2 sum;
    for (const CardMemory::Card& card : cards) {
        const Rect2f place = CardMemory::Card::GetRect(card.coordinates);
        sum += Vec2{place.CenterX(), place.CenterY()};
    }
    return sum / float(cards.size());
}

void Shift(CardMemory::Card& card, Vec2 way)
{
    for (size_t i = 0; i < card.coordinates.size(); ++i)
        card.coordinates[i] += way[int(i % 2)];
}

} // namespace

// Tries the shift on copies, so a view that doesn't fit leaves everything as it was. Two cards
// with middles at 100 and 300, now seen at 150 and 350, average 200 and 250: both are shifted by
// 50 and then compared with the reading.
void CardMemory::FollowView()
{
    const bool isBack = LyingOf(mKnown).empty();
    std::vector<Known> known = isBack ? mBeforeEmpty : mKnown;
    Cards cards = LyingOf(known);
    if (cards.empty() || cards.size() != mLying.size())
        return;
    const Vec2 way = MiddleOf(mLying) - MiddleOf(cards);
    const Rect2f card = Card::GetRect(cards.front().coordinates);
    const float farthest = cards.size() > 1 ? kFarthestPush : kFarthestPushOfOne;
    for (Card& one : cards)
        Shift(one, way);
    if (std::abs(way.x) > farthest * card.Width() || std::abs(way.y) > farthest * card.Height() ||
        !std::ranges::is_permutation(mLying, cards, &Card::SameAs))
        return;
    // Hidden cards go along, or they would later be looked for at their old places.
    for (Known& one : known)
        Shift(one.card, way);
    mKnown = std::move(known);
    // Settling the empty table had raised this flag. Cards that are set back are no change in
    // themselves, so only those not answered before count.
    if (isBack)
        mHasChanged = std::ranges::count(mKnown, Standing::New, &Known::standing) > 0;
}

void CardMemory::Settle()
{
    const bool wasEmpty = std::exchange(mWasEmpty, mLying.empty());
    mWasCleared &= mLying.empty();
    const Cards before = LyingOf(mKnown);
    if (std::ranges::is_permutation(mLying, before, &Card::SameAs))
        return;
    for (Known& known : mKnown)
        if (known.standing == Standing::New && !mHasChanged) // It has been answered since.
            known.standing = Standing::Answered;
    if (mLying.empty())
        mBeforeEmpty = mKnown;
    // A card that is found goes back to mKnown and leaves missing, so two equal cards need two
    // known ones. What stays in missing is gone from its place, and come gets what lies at no
    // known place.
    std::vector<Known> missing = std::exchange(mKnown, {});
    Cards come;
    for (const Card& card : mLying) {
        const auto known = std::ranges::find_if(missing, std::bind_front(&Card::SameAs, &card), &Known::card);
        if (known == missing.end()) {
            come.push_back(card);
            continue;
        }
        mKnown.push_back({card, known->standing});
        mHasTouched |= known->isHidden;
        missing.erase(known);
    }

    // A hand that comes over all cards leaves them in their places, or shoves them away. Where more lie than before, or
    // an old one lies beside its place, they were taken off and laid.
    const auto isLaidAgain = [&](const Known& one) {
        return one.IsOld() && std::ranges::any_of(come, [&](const Card& card) {
                   return card.text == one.card.text && CardRows::Overlap(one.card, card);
               });
    };
    if (wasEmpty && mKnown.empty() && (come.size() > missing.size() || std::ranges::any_of(missing, isLaidAgain)))
        missing.clear();

    bool isTidied = false;
    std::erase_if(missing, [&](const Known& one) {
        const auto card = std::ranges::find(come, one.card.text, &Card::text);
        // Such a card may have been taken away unseen. One with its face is taken for it only if
        // it overlaps a card that was in sight before, from under which it may have come.
        const bool mayBeGone = one.isHidden && one.standing == Standing::Touched;
        if (card == come.end() ||
            (mayBeGone && std::ranges::none_of(before, std::bind_front(CardRows::Overlap, *card))))
            return false;
        const bool isNudged = !one.IsOld() && CardRows::AreNeighbours(one.card, *card);
        const Standing aside = one.IsOld() ? Standing::Touched : Standing::PutAside;
        mKnown.push_back({*card, isNudged ? one.standing : aside});
        isTidied |= !isNudged;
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
    // A covered card keeps its standing and is no change. One that was in sight and is gone is a
    // change, but if it is old it is kept once more as hidden. If it was hidden already and
    // nothing covers it, it is dropped.
    for (const Known& one : missing) {
        const bool isUnder = std::ranges::any_of(mLying, std::bind_front(CardRows::Overlap, one.card));
        mHasChanged |= !isUnder && !one.isHidden;
        if (isUnder || (one.IsOld() && !one.isHidden))
            mKnown.push_back({one.card, isUnder ? one.standing : Standing::Touched, true});
    }
}

bool CardMemory::TakeChange()
{
    // The last reading may not have been confirmed by a second look yet. Settling makes it count
    // before the flags are read.
    Settle();
    mHasTouched = false;
    return std::exchange(mHasChanged, false);
}

void CardMemory::BeginQuestion()
{
    for (Known& known : mKnown)
        if (!mHasChanged || known.standing == Standing::Answered)
            known.standing = known.isHidden ? Standing::Touched : Standing::LeftOver;
    for (Known& known : mBeforeEmpty)
        known.standing = Standing::LeftOver;
}

CardMemory::Cards CardMemory::AnswerAmong(const Check& isRight)
{
    // This comes before TakeAnswer, which clears mHasTouched. TakeAnswer is called for a right
    // answer too, so that the same cards don't count as a change again.
    const Cards right = RightAmong(isRight);
    if (right.empty() && !mIsSure)
        return {};
    const bool hasChanged = TakeAnswer();
    return right.empty() && hasChanged ? Laid() : right;
}

CardMemory::Cards CardMemory::RightAmong(const Check& isRight) const
{
    // An answer must contain all of these, so that a card just laid isn't passed over. Until two
    // looks agree, they are the cards that aren't at a known place.
    const Cards last = mIsSure ? New() : CardRows::Without(Lying(), LyingOf(mKnown));
    const Cards touched = last.empty() && !mHasTouched ? Cards() : LyingSince(Standing::Touched);
    std::vector<Cards> answers = CardRows::ChoicesOf(touched);
    // The first that passes is returned, so the order decides: all that were laid, all cards, the
    // choices, then the rows.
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

CardMemory::Cards CardMemory::LyingOf(const std::vector<Known>& known)
{
    Cards cards;
    for (const Known& one : known)
        if (!one.isHidden)
            cards.push_back(one.card);
    return cards;
}

CardMemory::Cards CardMemory::LyingSince(Standing standing) const
{
    Cards cards = Lying();
    std::erase_if(cards, [&](const Card& card) { return StandingOf(card) < standing; });
    return cards;
}

// A card that isn't known yet is told by the count: with three known in sight and four seen it is
// New, with only three seen it is PutAside.
CardMemory::Standing CardMemory::StandingOf(const Card& card) const
{
    const auto known = std::ranges::find_if(mKnown, [&](const Known& one) { return one.card.SameAs(card); });
    const bool isMore = mLying.size() > LyingOf(mKnown).size(); // Else it may have been pushed there.
    return known != mKnown.end() ? known->standing : isMore ? Standing::New : Standing::PutAside;
}

} // namespace Zelto
