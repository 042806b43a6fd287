#include "games/cardalphabet/runner/play/laid_word.h"

#include <algorithm>

#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

using Card = LaidWord::Card;
using Cards = LaidWord::Cards;

// In cards, from middle to middle. A child's rows are crooked, and climb.
constexpr float kMostOutOfLine = 0.85f, kMostOfOthersOutOfLine = 0.7f, kHalfCard = 0.5f;
constexpr float kNextPlace = 1.7f; ///< At most this far from the last letter, if nothing else tells that it is meant.
constexpr float kBeside = 2, kFarthest = 2.5f, kHighestStep = 1.8f;
constexpr float kLeastPush = 0.05f, kAway = 0.8f;

float Widths(const Card& card, const Card& other)
{
    const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
    return (two.CenterX() - one.CenterX()) / one.Width();
}

float Heights(const Card& card, const Card& other)
{
    const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
    return (two.CenterY() - one.CenterY()) / one.Height();
}

float Distance(const Card& card, const Card& other)
{
    return std::hypot(Widths(card, other), Heights(card, other));
}

bool LieInLine(const Card& card, const Card& other)
{
    return std::abs(Heights(card, other)) < kMostOutOfLine && std::abs(Widths(card, other)) > kHalfCard;
}

bool LieLevel(const Card& card, const Card& other)
{
    return std::abs(Heights(card, other)) < kHalfCard;
}

bool LieNear(const Card& card, const Card& other)
{
    return LieInLine(card, other) && Distance(card, other) < kFarthest;
}

bool LieSideBySide(const Card& card, const Card& other)
{
    return LieInLine(card, other) && std::abs(Widths(card, other)) < kNextPlace;
}

bool LieInOneRow(const Card& card, const Card& other)
{
    return LieSideBySide(card, other) || (LieNear(card, other) && LieLevel(card, other));
}

size_t PlaceIn(const Cards& row, const Card& card)
{
    return size_t(std::ranges::find_if(row, std::bind_front(&Card::SameAs, &card)) - row.begin());
}

bool IsIn(const Cards& row, const Card& card)
{
    return JudgedCards::LiesAmong(row, card);
}

bool StandsBetween(const Card& card, const Card& before, const Card& after)
{
    return Widths(before, card) > kHalfCard && Widths(card, after) > kHalfCard &&
           (LieInLine(before, card) || LieInLine(card, after)) && LieInLine(before, after);
}

/// What goes on to the right lies lower, since the row may be crooked.
bool LiesBelow(const Cards& row, const Card& card)
{
    const float least = Widths(row.back(), card) > kHalfCard ? kMostOutOfLine : kHalfCard;
    return std::ranges::all_of(row, [&](const Card& other) { return Heights(other, card) >= least; });
}

/// Beside the nearest in its line, if there is room. What lies in no line goes on below.
void Insert(Cards& row, const Card& card)
{
    const bool isAbove = std::ranges::all_of(row, [&](const Card& other) { return Heights(card, other) >= kMostOutOfLine; });
    size_t place = isAbove ? 0 : row.size();
    float least = std::numeric_limits<float>::max();
    for (size_t i = 0; i < row.size(); ++i)
        if ((LieNear(row[i], card) || LieLevel(row[i], card)) && Distance(row[i], card) < least) {
            least = Distance(row[i], card);
            place = Widths(row[i], card) > 0 ? i + 1 : i;
        }
    const bool hasNoRoom = place > 0 && place < row.size() && LieInLine(row[place - 1], row[place]) &&
                           !StandsBetween(card, row[place - 1], row[place]);
    row.insert(hasNoRoom ? row.end() : row.begin() + ptrdiff_t(place), card);
}

Cards Among(Cards cards, const Cards& others)
{
    std::erase_if(cards, [&](const Card& card) { return !IsIn(others, card); });
    return cards;
}

Cards InOrder(const Cards& cards)
{
    Cards row;
    for (const Card& card : cards)
        Insert(row, card);
    return row;
}

std::string Spell(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += LowerCase(card.text);
    return text;
}

bool IsWhole(const Cards& row)
{
    return std::ssize(row) == RunnerWords::Data().cardNumLimit;
}

/// As far as it is right.
Cards RightOf(Cards row)
{
    while (!RunnerWords::BeginsWord(Spell(row)))
        row.pop_back();
    return row;
}

/// The row with all letters of the word, in its order.
Cards Merged(const Cards& word, Cards row)
{
    size_t place = 0;
    for (const Card& card : word) {
        if (IsIn(row, card) && PlaceIn(row, card) < place)
            std::erase_if(row, std::bind_front(&Card::SameAs, &card));
        if (!IsIn(row, card))
            row.insert(row.begin() + ptrdiff_t(std::min(place, row.size())), card);
        place = PlaceIn(row, card) + 1;
    }
    return row;
}

/// Picks letters that follow one another.
class Picking
{
public:
    using Check = std::function<bool(const Cards&)>;
    using Follows = std::function<bool(const Cards& row, const Card&)>;

    Picking(const Cards& cards, Follows follows, Check isMeant)
        : mCards(cards), mFollows(std::move(follows)), mIsMeant(std::move(isMeant))
    {
        GoOn();
    }
    const Cards& Best() const { return mBest; }

private:
    void GoOn()
    {
        if (mRow.size() > mBest.size() && mIsMeant(mRow))
            mBest = mRow;
        if (IsWhole(mRow))
            return;
        const char next = RunnerWords::Small(RunnerWords::Data().CurrentQuestion().word.text[mRow.size()]);
        for (const Card& card : mCards)
            if (RunnerWords::Small(card.text[0]) == next && !IsIn(mRow, card) && mFollows(mRow, card)) {
                mRow.push_back(card);
                GoOn();
                mRow.pop_back();
            }
    }

    const Cards& mCards;
    const Follows mFollows;
    const Check mIsMeant;
    Cards mRow, mBest;
};

} // namespace

void LaidWord::BeginQuestion()
{
    mIsFirstLook = true;
    mFirstPlaces.clear();
    if (mRow.empty())
        return;
    mOldPlaces.clear();
    for (const Letter& letter : mRow)
        mOldPlaces.push_back(letter.place);
    mOld = std::exchange(mRow, {});
    mWord.clear();
}

LaidWord::Cards LaidWord::CardsOf(const Row& row)
{
    Cards cards;
    for (const Letter& letter : row)
        cards.push_back(letter.card);
    return cards;
}

Cards LaidWord::Read(const Cards& cards)
{
    Look look{.cards = cards, .laid = mJudged.Unjudged(cards)};
    const auto before = std::exchange(mSeen, {});
    for (const Card& card : cards) {
        const int number = mJudged.NumberOf(card);
        const auto known = before.find(number);
        if (known != before.end() && Distance(known->second, card) > kLeastPush)
            look.moved.push_back(card);
        else if (known == before.end() && !IsIn(look.laid, card))
            (mIsFirstLook && !mJudged.Unspent({card}).empty() ? look.laidBefore : look.cameToLight).push_back(card);
        mSeen[number] = card;
    }
    for (Row* row : {&mRow, &mOld}) {
        std::erase_if(*row, [this](const Letter& letter) { return !mSeen.contains(letter.number); });
        for (Letter& letter : *row)
            letter.card = mSeen.at(letter.number);
    }
    const auto isAway = [](const Letter& letter) { return Distance(letter.place, letter.card) > kAway; };
    std::erase_if(mOld, isAway);
    Cards away;
    for (const Letter& letter : mRow)
        if (isAway(letter))
            away.push_back(letter.card);
    if (away.size() == 1 && (mRow.size() > 1 || !RunnerWords::BeginsWord(Spell(away))))
        std::erase_if(mRow, isAway);
    else if (!away.empty())
        Understand(CardsOf(mRow));
    // A row that was pushed away makes room for another.
    const auto isPushed = [this](const Letter& letter) {
        return Distance(letter.place, mFirstPlaces.at(letter.number)) > kAway;
    };
    const auto isReplaced = [&](const Letter& letter) {
        return isPushed(letter) && std::ranges::any_of(look.laid, [&](const Card& card) {
                   return Distance(mFirstPlaces.at(letter.number), card) < kAway && !LieLevel(letter.card, card);
               });
    };
    if (std::ranges::count_if(mRow, isPushed) > 1 && std::ranges::any_of(mRow, isReplaced))
        std::erase_if(mRow, isPushed);
    std::erase_if(mWord, [this](const Card& card) { return !IsIn(CardsOf(mRow), card); });

    Cards row = Merged(RightOf(mWord), InOrder(Among(cards, CardsOf(mRow))));
    for (const Card& card : look.laidBefore)
        if (!IsIn(row, card))
            Insert(row, card);
    Cards rowBefore = row;
    for (const Card& card : look.laid)
        Insert(row, card);
    // An old one may be pushed there, or one come to light again.
    for (const Cards& come : {look.moved, look.cameToLight})
        for (const Card& card : come)
            if (!IsIn(row, card) && std::ranges::any_of(row, std::bind_front(LieInOneRow, card))) {
                Cards more = row;
                Insert(more, card);
                if (RightOf(more).size() > RightOf(row).size() ||
                    (IsIn(look.cameToLight, card) && LieSideBySide(row.back(), card)))
                    row = more;
            }
    Cards word = FindRight(row, look, true);
    if (word.empty())
        word = FindRight(row, look, false);
    if (!word.empty()) {
        row = Merged(word, row);
    } else if (!look.laid.empty() || !look.laidBefore.empty()) {
        if (look.laid.empty())
            std::swap(look.laid, look.laidBefore), rowBefore = CardsOf(mRow);
        word = FindWrong(look, away, rowBefore);
        if (!RightOf(word).empty()) // Else the old ones only lie beside it.
            row = Merged(word, row);
    } else {
        word = row;
        const auto isSpokenOf = [&](const Card& card) { return IsIn(mWord, card) || !IsIn(CardsOf(mRow), card); };
        if (away.size() < 2)
            std::erase_if(word, std::not_fn(isSpokenOf));
    }
    mIsFirstLook = false;
    Understand(row);
    mWord = word;
    return word;
}

void LaidWord::Understand(const Cards& row)
{
    Row letters;
    for (const Card& card : row) {
        const int number = mJudged.NumberOf(card);
        const auto known = std::ranges::find(mRow, number, &Letter::number);
        const bool isNew = known == mRow.end();
        const Card& place = isNew || Distance(known->place, card) > kAway ? card : known->place;
        letters.push_back({number, card, place});
        mFirstPlaces.try_emplace(number, card);
    }
    mRow = letters;
}

Cards LaidWord::FindRight(const Cards& row, const Look& look, bool isWhole) const
{
    const Cards old = CardsOf(mOld), meant = CardsOf(mRow), right = RightOf(meant);
    const auto isInPlace = [&](const Card& card) { return IsIn(old, card) || IsInOldPlace(card); };
    const auto follows = [&](const Cards& begun, const Card& card) {
        if (begun.empty())
            return true;
        const Card& last = begun.back();
        if (IsIn(row, last) && IsIn(row, card) && PlaceIn(row, last) < PlaceIn(row, card))
            return true;
        const bool isOnRight = Widths(last, card) > kHalfCard;
        if (isOnRight && (isWhole ? LieNear(last, card) : LieSideBySide(last, card)) &&
            std::abs(Heights(last, card)) < kMostOfOthersOutOfLine)
            return true;
        const bool isLaid = IsIn(look.laid, card) || IsIn(look.laidBefore, card);
        if (std::ranges::any_of(begun, std::bind_front(IsIn, row)) &&
            ((isLaid && (LiesBelow(begun, card) || (isOnRight && std::abs(Heights(last, card)) < kHighestStep))) ||
             (isWhole && IsIn(row, card) && isOnRight && std::abs(Heights(last, card)) < kHighestStep) ||
             (IsIn(look.moved, card) && Distance(last, card) < kFarthest &&
              (LiesBelow(begun, card) || (isOnRight && LieInLine(last, card))))))
            return true;
        // What is left of the last word goes on as it did.
        if (!isInPlace(last) || !isInPlace(card))
            return false;
        Cards order = old;
        for (const Card& other : {last, card})
            if (!IsIn(order, other))
                Insert(order, other);
        const size_t place = PlaceIn(order, card);
        return PlaceIn(order, last) < place && std::ranges::all_of(old, [&](const Card& other) {
                   return PlaceIn(order, other) >= place || IsIn(begun, other);
               });
    };
    const auto disturbs = [&](const Cards& begun, const Card& card) {
        for (size_t i = 1; i < begun.size(); ++i)
            if (StandsBetween(card, begun[i - 1], begun[i]))
                return true;
        const bool areOld = mJudged.Unspent(begun).empty() && Among(begun, look.moved).empty();
        const bool mayGoWith = areOld || IsIn(look.laid, card) ||
                               (IsIn(meant, card) && (IsWhole(begun) || PlaceIn(row, card) < PlaceIn(row, begun.back())));
        const float reach = IsIn(right, card) ? kFarthest : kNextPlace;
        return mayGoWith && std::ranges::any_of(begun, [&](const Card& other) {
                   return LieInLine(card, other) && Distance(card, other) < reach;
               });
    };
    const auto isMeant = [&](const Cards& begun) {
        const auto isLeftOut = [&](const Card& card) { return !IsIn(begun, card); };
        if (isWhole && !IsWhole(begun))
            return false;
        if (!IsWhole(begun)) {
            const bool goesOn = !meant.empty() && std::ranges::none_of(right, isLeftOut);
            if (std::ranges::any_of(look.laid, isLeftOut))
                return false;
            const bool isLaid = !look.laid.empty() || !std::ranges::all_of(look.laidBefore, isLeftOut);
            const bool isPushed =
                (!std::ranges::all_of(look.moved, isLeftOut) || !std::ranges::all_of(look.cameToLight, isLeftOut)) &&
                (goesOn || (begun.size() > 1 && !std::ranges::all_of(begun, isInPlace)));
            if (!isLaid && !isPushed)
                return false;
        }
        return std::ranges::none_of(look.cards,
                                    [&](const Card& card) { return isLeftOut(card) && disturbs(begun, card); });
    };
    return Picking(look.cards, follows, isMeant).Best();
}

bool LaidWord::IsInOldPlace(const Card& card) const
{
    return std::ranges::any_of(mOldPlaces, [&](const Card& place) { return Distance(place, card) < kHalfCard; });
}

/// They are laid to the row, or after what is right of it.
Cards LaidWord::FindWrong(const Look& look, const Cards& away, Cards row) const
{
    const Cards old = CardsOf(mOld), rightOld = RightOf(old);
    const auto goesOnFromOld = [&](const Card& card) {
        const Card& last = rightOld.back();
        const bool isOnRight = Widths(last, card) > kHalfCard, isBelow = Heights(last, card) > kHalfCard;
        return IsInOldPlace(card) || (Distance(last, card) < kBeside && !LieInLine(last, card) &&
                                      (isOnRight || (isBelow && old.size() < mOldPlaces.size())));
    };
    if (row.empty() && !rightOld.empty() && std::ranges::all_of(look.laid, goesOnFromOld)) {
        Cards more = rightOld;
        more.insert(more.end(), look.laid.begin(), look.laid.end());
        if (old.size() < mOldPlaces.size())
            row = rightOld;
        else if (RunnerWords::BeginsWord(Spell(more)))
            row = old; // The rest has to go first.
    }
    // What was only pushed together belongs to it if it is laid there.
    const auto isLaidToRow = [&](const Card& card) { return std::ranges::any_of(row, std::bind_front(LieNear, card)); };
    if (row.empty() || (mJudged.Unspent(row).empty() && Among(row, old).empty() && std::ranges::none_of(look.laid, isLaidToRow)))
        return JudgedCards::WithJoined(look.laid, look.cards, LieInOneRow);
    const Cards right = RightOf(mWord.empty() ? row : mWord);
    for (const Card& card : look.laid)
        Insert(row, card);
    Cards near = row;
    for (const Cards& come : {away, look.moved, look.cameToLight})
        for (const Card& card : come)
            if (!IsIn(near, card))
                near.push_back(card);
    for (const Card& card : JudgedCards::WithJoined(row, near, LieSideBySide))
        if (!IsIn(row, card))
            Insert(row, card);
    // Of other rows only what is right counts, and nothing that has been spoken of.
    const Cards line = JudgedCards::WithJoined(look.laid, row, LieNear);
    Cards word = right;
    std::erase_if(word, std::bind_front(IsIn, line));
    const auto liesAfter = [&](const Card& card) {
        return std::ranges::any_of(word, [&](const Card& other) {
            return Heights(other, card) > -kMostOutOfLine || Widths(other, card) > kHalfCard;
        });
    };
    const auto isPushed = [this](const Card& card) {
        const auto first = mFirstPlaces.find(mJudged.NumberOf(card));
        return first == mFirstPlaces.end() || Distance(first->second, card) > kAway;
    };
    if (std::ranges::all_of(word, isPushed) && std::ranges::none_of(look.laid, liesAfter))
        word.clear();
    std::erase_if(row, [&](const Card& card) { return !IsIn(line, card); });
    while (!IsIn(look.laid, row.back()))
        row.pop_back();
    word.insert(word.end(), row.begin(), row.end());
    const bool isTooLong = std::ssize(word) > RunnerWords::Data().cardNumLimit;
    return !isTooLong && RightOf(word).size() > RightOf(row).size() ? word : row;
}

} // namespace Zelto::CardAlphabet
