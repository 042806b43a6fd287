#include "games/kit/cards/judged_cards.h"

#include <ranges>

namespace Zelto {
namespace {

constexpr size_t kMostToCombine = 10; ///< Each more doubles the time.
// Between the middles of two cards, in card widths.
constexpr float kNeighbourDistance = 1.5f;
constexpr float kLeastPush = 0.05f, kAboutThere = 0.6f, kHeapWidth = 2;

void KeepOnly(JudgedCards::Cards& remembered, const JudgedCards::Cards& seen)
{
    std::erase_if(remembered, [&](const auto& card) { return !JudgedCards::LiesAmong(seen, card); });
}

/// The other card lies under the middle of this one. With the same face, it is this one, pushed a bit.
bool Covers(const JudgedCards::Card& card, const JudgedCards::Card& other)
{
    const auto above = JudgedCards::Card::GetRect(card.coordinates);
    const auto place = JudgedCards::Card::GetRect(other.coordinates);
    return other.text != card.text && std::abs(above.CenterX() - place.CenterX()) <= above.Width() / 2 &&
           std::abs(above.CenterY() - place.CenterY()) <= above.Height() / 2;
}

JudgedCards::Cards Outside(JudgedCards::Cards cards, const JudgedCards::Cards& others)
{
    std::erase_if(cards, std::bind_front(JudgedCards::LiesAmong, others));
    return cards;
}

std::multiset<std::string> FacesOf(const JudgedCards::Cards& cards)
{
    std::multiset<std::string> faces;
    for (const JudgedCards::Card& card : cards)
        faces.insert(card.text);
    return faces;
}

bool LieAboutThere(const JudgedCards::Card& card, const JudgedCards::Card& other)
{
    return other.text == card.text && JudgedCards::DistanceOf(other, card) < kAboutThere;
}

/// Whoever lays a new card beside an old one means both.
bool LieSideBySide(const JudgedCards::Card& card, const JudgedCards::Card& other)
{
    const auto one = JudgedCards::Card::GetRect(card.coordinates), two = JudgedCards::Card::GetRect(other.coordinates);
    return std::abs(one.CenterY() - two.CenterY()) < one.Height() / 2 &&
           std::abs(one.CenterX() - two.CenterX()) < kNeighbourDistance * one.Width();
}

/// The first choice of these cards that passes.
JudgedCards::Cards SomeOf(const JudgedCards::Cards& cards, const JudgedCards::Check& passes)
{
    for (size_t choice = 1; choice < JudgedCards::CountChoices(cards); ++choice)
        if (JudgedCards::Cards some = JudgedCards::Choice(cards, choice); passes(some))
            return some;
    return {};
}

} // namespace

bool JudgedCards::LiesAmong(const Cards& cards, const Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(&Card::SameAs, &card));
}

size_t JudgedCards::CountChoices(const Cards& cards)
{
    return cards.size() <= kMostToCombine ? size_t(1) << cards.size() : 1;
}

float JudgedCards::DistanceOf(const Card& card, const Card& other)
{
    const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
    return std::hypot(two.CenterX() - one.CenterX(), two.CenterY() - one.CenterY()) / one.Width();
}

JudgedCards::Cards JudgedCards::Choice(const Cards& cards, size_t number)
{
    Cards chosen;
    for (size_t i = 0; i < cards.size(); ++i)
        if (number >> i & 1)
            chosen.push_back(cards[i]);
    return chosen;
}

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
    mIsTouched = false;
    mLifted.clear();
    for (std::vector<Known>* cards : {&mKnown, &mHidden})
        for (Known& known : *cards) {
            known.isOld = true;
            known.isBack = false;
            known.isSpent |= std::exchange(known.isJudged, false);
        }
    // A board that was taken away comes back with its cards where they were.
    mLeftOver = mLying.empty() ? mJudged : Outside(mLying, Unspent(mLying));
    mJudged.clear();
}

/// One that is gone from its place and turns up at another in the same reading has only been pushed aside, and one that
/// is covered lies there still, unless it was exchanged for a new one. What turns up elsewhere later has been laid
/// anew, unless it may come from under one that was pushed as it went.
void JudgedCards::Follow(const Cards& cards)
{
    const auto isSame = [](const Card& card, const Card& other) {
        return card.text == other.text && card.coordinates == other.coordinates;
    };
    if (std::ranges::equal(cards, mLying, isSame)) // Games ask several times about one reading.
        return;
    Cards places, appeared;
    for (const Known& known : mKnown)
        places.push_back(known.card);
    Cards come = Outside(cards, places);
    const Cards covered = WithJoined(cards, places, Covers);
    std::vector<Known> still, gone, maybeCovered;
    std::vector<size_t> pushed, elsewhere, hidden;
    bool hasOldStayed = false;
    for (Known& known : mKnown) {
        known.before = known.card;
        const bool wasCovered = std::exchange(known.isCovered, LiesAmong(covered, known.card));
        const auto seen = std::ranges::find_if(cards, std::bind_front(&Card::SameAs, &known.card));
        const bool isExchanged = known.isCovered && known.isUnderNew;
        const auto moved = std::ranges::find_if(come, [&](const Card& card) {
            return card.text == known.card.text && (!isExchanged || DistanceOf(card, known.card) < 1);
        });
        if (seen != cards.end()) {
            known.card = *seen; // It may be pushed on bit by bit.
            known.isCovered = known.isUnderNew = false;
            known.isBack |= wasCovered;
            hasOldStayed |= known.isOld;
            if (wasCovered)
                appeared.push_back(*seen);
        } else if (moved != come.end()) {
            if (known.isCovered)
                maybeCovered.push_back(known);
            known.card = *moved;
            known.isCovered = known.isUnderNew = false;
            known.isBack = true;
            come.erase(moved);
            elsewhere.push_back(still.size());
        } else if (!known.isCovered) {
            gone.push_back(std::move(known));
            continue;
        }
        if (known.isCovered && !wasCovered)
            hidden.push_back(still.size());
        if (DistanceOf(known.before, known.card) > kLeastPush)
            pushed.push_back(still.size());
        still.push_back(std::move(known));
    }
    std::ranges::copy(come, std::back_inserter(appeared));
    for (const size_t place : hidden)
        still[place].isUnderNew =
            std::ranges::any_of(appeared, [&](const Card& card) { return Covers(card, still[place].card); });
    if (!gone.empty()) // The table may have been cleared, and others laid.
        for (const size_t place : elsewhere)
            still[place].isSpent = false;
    for (const Card& card : come) {
        Known known = ComeToLight(card, still, gone);
        known.isOld |= (hasOldStayed && IsLaidBack(card)) || IsFromUnderEqual(card, still);
        known.number = ++mCount;
        still.push_back(std::move(known));
    }
    for (const Known& known : gone)
        if (known.isOld)
            mLifted.push_back(known.card);
    if (!gone.empty())
        for (const size_t place : pushed)
            still[place].isOnHeap = true;
    for (Known& known : maybeCovered) { // Another one like it may have been laid.
        for (Known& above : still)
            above.isOnHeap |= Covers(above.card, known.card);
        mHidden.push_back(std::move(known));
    }
    if (!pushed.empty())
        std::ranges::move(gone, std::back_inserter(mHidden));
    if (std::ranges::none_of(still, &Known::isOnHeap))
        mHidden.clear();
    mKnown = std::move(still);
    mHasPushed = !pushed.empty();
    mIsTouched |= mHasPushed || !appeared.empty() || !gone.empty();
    mLying = cards;
}

bool JudgedCards::IsLaidBack(const Card& card) const
{
    return std::ranges::any_of(mLifted, std::bind_front(LieAboutThere, card));
}

/// Of two equal cards over each other only one was seen, until one of them was pushed away.
bool JudgedCards::IsFromUnderEqual(const Card& card, const std::vector<Known>& still)
{
    return std::ranges::any_of(still, [&](const Known& one) {
        const float way = DistanceOf(one.before, one.card);
        return one.isOld && one.card.text == card.text && way > kLeastPush &&
               (way < kAboutThere || LieAboutThere(card, one.before));
    });
}

/// It may also be new, so it isn't wrong, but may be right.
JudgedCards::Known JudgedCards::ComeToLight(const Card& card, const std::vector<Known>& still,
                                            const std::vector<Known>& gone)
{
    const auto hidden = std::ranges::find(mHidden, card.text, [](const Known& one) { return one.card.text; });
    const auto isNearHeap = [&](const Known& above) {
        return above.isOnHeap && std::min(DistanceOf(above.before, card), DistanceOf(above.card, card)) < kHeapWidth;
    };
    // One that was taken off seems covered by what was under it. Of two equal cards, either may have been taken off.
    const auto isOff = [&](const Known& above) {
        return (isNearHeap(above) && (above.isCovered || DistanceOf(above.before, above.card) > kLeastPush)) ||
               (above.isOnHeap && above.card.text == card.text);
    };
    if (hidden == mHidden.end() || (std::ranges::none_of(gone, isNearHeap) && std::ranges::none_of(still, isOff)))
        return card;
    Known known = std::move(*hidden);
    mHidden.erase(hidden);
    known.card = card;
    known.isSpent = false;
    known.isBack = known.isOnHeap = true;
    return known;
}

JudgedCards::Cards JudgedCards::Without(const std::function<bool(const Known&)>& isMeant, Cards cards) const
{
    std::erase_if(cards, [&](const Card& card) {
        return std::ranges::any_of(mKnown, [&](const Known& one) { return isMeant(one) && one.card.SameAs(card); });
    });
    return cards;
}

int JudgedCards::NumberOf(const Card& card) const
{
    const auto known =
        std::ranges::find_if(mKnown, [&](const Known& one) { return !one.isCovered && one.card.SameAs(card); });
    return known == mKnown.end() ? 0 : known->number;
}

JudgedCards::Cards JudgedCards::Under(const Cards& cards)
{
    Follow(cards);
    Cards under;
    for (const Known& known : mKnown)
        if (known.isCovered && !known.isUnderNew && !known.isOld)
            under.push_back(known.card);
    return under;
}

void JudgedCards::Notice(const Cards& cards)
{
    Follow(cards);
    if (std::exchange(mIsFirstLook, false)) {
        for (Known& known : mKnown)
            known.isOld = known.isSpent = true;
        mLeftOver = cards;
        mJudged = {};
    }
    KeepOnly(mLeftOver, cards);
    KeepOnly(mJudged, cards);
}

void JudgedCards::Judge(const Cards& cards)
{
    mIsFirstLook = false;
    Follow(cards);
    KeepOnly(mLeftOver, cards);
    mJudged = cards;
    mJudgedFaces = FacesOf(Laid(cards));
    for (Known& known : mKnown)
        if (!known.isCovered) {
            known.isJudged = true;
            known.isBack = false;
        }
}

bool JudgedCards::IsAnswer(const Cards& cards, bool isRight)
{
    const bool isUnchanged = CardService::IsCardsPositionUnchanged(mJudged, cards);
    Judge(cards);
    const bool wasRight = std::exchange(mWasRight, isRight);
    if (isRight)
        return !(isUnchanged && wasRight);
    return !isUnchanged && !Unspent(cards).empty();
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
    if (!mIsTouched && Unspent(cards).empty()) // Nobody has answered, unless all that lies there happens to be right.
        return isRight(cards) ? cards : Cards();
    const Cards newest = Without(&Known::isJudged, Unspent(cards));
    for (const Cards& answer : {cards, Outside(cards, mLeftOver), newest, WithJoined(newest, cards, LieSideBySide),
                                WithJoined(Laid(cards), cards, LieSideBySide)})
        if (!answer.empty() && isRight(answer))
            return answer;
    // What was wrong may stay beside an answer that is laid card by card, and so may what came before the question.
    const Cards maybeNew = Without([](const Known& one) { return one.isSpent && !one.isBack; }, cards);
    const auto isLaidNow = [&, must = Laid(newest)](const Cards& some) {
        return Outside(must, some).empty() && isRight(some);
    };
    if (!newest.empty() || mHasPushed)
        if (Cards answer = SomeOf(maybeNew, isLaidNow); !answer.empty())
            return answer;
    // One that seems to have been pushed may have been exchanged for an equal one, or pushed to what it goes with.
    for (const Card& card : Without([](const Known& one) { return !one.isBack; }, cards))
        if (Cards answer = WithJoined({card}, cards, LieSideBySide); isRight(answer))
            return answer;
    // Which of two equal cards was there before can't be seen, so either may have been.
    return SomeOf(cards,
                  [&, faces = FacesOf(newest)](const Cards& some) { return FacesOf(some) == faces && isRight(some); });
}

bool JudgedCards::HidesAnswer(const Check& isRight) const
{
    const auto isNewAnswer = [&](const Cards& some) {
        return some.size() < mLying.size() && !Laid(some).empty() && isRight(some);
    };
    return !SomeOf(mLying, isNewAnswer).empty();
}

bool JudgedCards::HasNew(const Cards& cards)
{
    Follow(cards);
    return !Unjudged(cards).empty();
}

bool JudgedCards::AreOnlyPushed(const Cards& cards)
{
    return !HasNew(cards) && FacesOf(Laid(cards)) == mJudgedFaces;
}

JudgedCards::Cards JudgedCards::WithJoined(Cards group, Cards cards, bool (*areJoined)(const Card&, const Card&))
{
    for (size_t known = 0; known < group.size(); ++known)
        for (const Card& card : cards)
            if (areJoined(group[known], card) && !LiesAmong(group, card))
                group.push_back(card);
    KeepOnly(cards, group); // In their order on the table.
    return cards;
}

JudgedCards::Cards JudgedCards::AnswerAmong(const Cards& cards, const Check& isRight)
{
    Follow(cards);
    const Cards right = RightAmong(cards, isRight);
    if (!IsAnswer(cards, !right.empty()))
        return {};
    return right.empty() ? Laid(cards) : right;
}

} // namespace Zelto
