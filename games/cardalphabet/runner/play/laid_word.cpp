#include "games/cardalphabet/runner/play/laid_word.h"

#include <algorithm>

#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

using Card = JudgedCards::Card;
using Cards = JudgedCards::Cards;

// In cards, from middle to middle. A child's rows are crooked, and climb.
constexpr float kMostOutOfLine = 0.85f, kHighestStep = 1.8f;
constexpr float kHighestStepOfOld = 1; ///< Old letters belong to a wrong word only if it climbs less.
constexpr float kHalfCard = 0.5f;
constexpr float kRoomForOne = 1.7f; ///< Between two letters, for another.
constexpr float kWidestStep = 1.5f; ///< To what is laid beside a word.
constexpr float kFarthest = 2.5f;   ///< Where the word may go on.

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

bool LieInLine(const Card& card, const Card& other)
{
    return std::abs(Heights(card, other)) < kMostOutOfLine;
}

bool StandInRow(const Card& card, const Card& other)
{
    return LieInLine(card, other) && std::abs(Widths(card, other)) < kFarthest;
}

bool IsInLine(const Cards& cards, const Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(LieInLine, card));
}

/// A row may be crooked, and the next one begin close below it. What goes on to the right lies lower.
bool LiesBelow(const Cards& row, const Card& card)
{
    const float least = !row.empty() && Widths(row.back(), card) > kHalfCard ? kMostOutOfLine : kHalfCard;
    return std::ranges::all_of(row, [&](const Card& other) { return Heights(other, card) >= least; });
}

/// One of them lies on its left, one on its right, and there is room for it.
bool StandsBetween(const Cards& cards, const Card& card)
{
    const Card *before = nullptr, *after = nullptr;
    for (const Card& other : cards) {
        const bool isAfter = Widths(card, other) > 0;
        const Card*& nearest = isAfter ? after : before;
        if (!nearest || (Widths(*nearest, other) < 0) == isAfter)
            nearest = &other;
    }
    return before && after && Widths(*before, *after) > kRoomForOne && IsInLine({*before, *after}, card);
}

/// One of the others stands between them.
bool LeavesOut(const Cards& row, const Cards& cards)
{
    return std::ranges::any_of(
        cards, [&](const Card& card) { return !JudgedCards::LiesAmong(row, card) && StandsBetween(row, card); });
}

/// From left to right, each in line with the next.
bool IsOneRow(const Cards& cards)
{
    const auto isBroken = [](const Card& card, const Card& next) {
        return Widths(card, next) < kHalfCard || std::abs(Heights(card, next)) > kHighestStepOfOld;
    };
    return std::ranges::adjacent_find(cards, isBroken) == cards.end();
}

std::string Spell(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += LowerCase(card.text);
    return text;
}

/// Finds letters that begin the word, in a row that may go on below, whatever else lies on the table: that was pushed
/// away, or belongs to another word.
class Beginning
{
public:
    Beginning(const Cards& cards, const JudgedCards& judged) : mCards(cards), mJudged(judged) {}

    /// The longest, unless others were laid to it.
    Cards Find()
    {
        const std::string_view word = RunnerWords::Data().CurrentQuestion().word.text;
        for (size_t length = word.size(); length > 0 && !mIsSpoilt && !mHasWrongNext; --length)
            if (GoesOn(word.substr(0, length)))
                break;
        return mHasWrongNext ? Cards() : mRow;
    }

private:
    bool GoesOn(std::string_view letters)
    {
        if (letters.empty())
            return IsMeant();
        for (const Card& card : mCards)
            if (RunnerWords::Small(card.text[0]) == RunnerWords::Small(letters[0]) && Follows(card)) {
                mRow.push_back(card);
                if (GoesOn(letters.substr(1)))
                    return true;
                mRow.pop_back();
            }
        return false;
    }

    bool Follows(const Card& card) const
    {
        if (mRow.empty() || JudgedCards::LiesAmong(mRow, card))
            return mRow.empty();
        const bool isBelow = LiesBelow(mRow, card) && !mJudged.Unspent(mRow).empty() &&
                             !mJudged.Unspent({card}).empty() && !IsPushedAway(card);
        return isBelow ||
               (Widths(mRow.back(), card) > kHalfCard && std::abs(Heights(mRow.back(), card)) < kHighestStep);
    }

    /// Nothing disturbs them, and if any card is new, one of these is. If not, the new one may have spoilt them.
    bool IsMeant()
    {
        Cards disturbing = mCards;
        std::erase_if(disturbing,
                      [this](const Card& card) { return JudgedCards::LiesAmong(mRow, card) || !Disturbs(card); });
        const bool hasMissedNew = !IsWhole() && !mJudged.Unjudged(mCards).empty() && mJudged.Unjudged(mRow).empty();
        if (!hasMissedNew)
            mIsSpoilt |= !mJudged.Laid(disturbing).empty() &&
                         std::ranges::none_of(mRow, std::bind_front(&Beginning::IsPushedAway, this));
        else if (AreLaid(mRow))
            mHasWrongNext |= !JudgedCards::WithJoined(mJudged.Unjudged(disturbing), mRow, StandInRow).empty();
        return disturbing.empty() && !hasMissedNew;
    }

    /// It stands between them, or was laid to them.
    bool Disturbs(const Card& card) const
    {
        if (IsPushedAway(card))
            return false;
        if (StandsBetween(mRow, card))
            return true;
        const auto lieSideBySide = [&, reach = Reach()](const Card& other) {
            return std::abs(Widths(card, other)) < reach && std::abs(Heights(card, other)) < kHalfCard;
        };
        const bool isJoined = std::ranges::any_of(mRow, lieSideBySide);
        const bool isNext = IsInLine(mRow, card) || (Follows(card) && Touch(mRow.back(), card));
        return (isJoined && (AreLaid({card}) || AreUntouched(mRow))) ||
               (isNext && !IsWhole() && !mJudged.Unjudged({card}).empty());
    }

    /// Whoever leaves gaps between the letters leaves one before the next, too.
    float Reach() const
    {
        float widest = kWidestStep;
        for (size_t i = 1; i < mRow.size(); ++i)
            widest = std::max(widest, Widths(mRow[i - 1], mRow[i]) + kHalfCard);
        return widest;
    }

    bool IsWhole() const { return std::ssize(mRow) == RunnerWords::Data().cardNumLimit; }
    bool AreUntouched(const Cards& cards) const
    {
        return std::ranges::all_of(cards, std::bind_front(&JudgedCards::IsUntouched, &mJudged));
    }
    bool IsPushedAway(const Card& card) const { return AreLaid({card}) && mJudged.Meant({card}).empty(); }
    bool AreLaid(const Cards& cards) const { return mJudged.Laid(cards).size() == cards.size(); }

    static bool Touch(const Card& card, const Card& other)
    {
        return std::abs(Widths(card, other)) < kFarthest && std::abs(Heights(card, other)) < kFarthest;
    }

    const Cards& mCards;
    const JudgedCards& mJudged;
    Cards mRow;
    bool mIsSpoilt = false, mHasWrongNext = false;
};

/// Rows that can be read as a wrong word: all cards that were laid at one place since it is asked for, with any of the
/// others in line with them, and in the end what has just been laid elsewhere. That may also have been pushed there, so
/// rows are given without it, too. Nothing that is left out stands between them.
std::vector<Cards> RowsIn(const Cards& place, const Cards& cards, const JudgedCards& judged)
{
    const Cards laid = judged.Meant(place), unjudged = judged.Unjudged(cards),
                near = JudgedCards::WithJoined(judged.Unspent(place), place, StandInRow);
    Cards old = place;
    std::erase_if(old, std::bind_front(JudgedCards::LiesAmong, laid));
    std::vector<Cards> rows;
    for (size_t choice = laid.empty(); choice < JudgedCards::CountChoices(old); ++choice) {
        Cards meant = JudgedCards::Choice(old, choice);
        meant.insert(meant.end(), laid.begin(), laid.end());
        Cards row, elsewhere;
        for (const Card& card : cards) {
            const bool isNew = JudgedCards::LiesAmong(unjudged, card);
            if (JudgedCards::LiesAmong(meant, card) || (isNew && IsInLine(meant, card)))
                row.push_back(card);
            else if (isNew)
                elsewhere.push_back(card);
        }
        // Old cards say nothing of what has just been laid elsewhere, nor does one that was pushed to them.
        if (!elsewhere.empty() && laid.empty() && judged.Laid(meant).size() < meant.size())
            continue;
        if (LeavesOut(row, cards) || (choice > 0 && !IsOneRow(row)))
            continue;
        if (!elsewhere.empty() && !judged.Unjudged(row).empty())
            rows.push_back(row);
        row.insert(row.end(), elsewhere.begin(), elsewhere.end());
        // Nobody lays one letter too many to a word that lies far away.
        const bool isTooLong = std::ssize(row) > RunnerWords::Data().cardNumLimit;
        if (!isTooLong || std::ranges::all_of(meant, std::bind_front(JudgedCards::LiesAmong, near)))
            rows.push_back(std::move(row));
    }
    return rows;
}

/// What has been judged begins the word, and what has just been laid comes after it.
Cards WrongGoingOn(Cards cards, const JudgedCards& judged)
{
    const Cards unjudged = judged.Unjudged(cards);
    std::erase_if(cards, std::bind_front(JudgedCards::LiesAmong, unjudged));
    Cards row = Beginning(cards, judged).Find();
    if (judged.Laid(row).empty())
        return unjudged;
    std::erase_if(row, [&](const Card& card) {
        return std::ranges::any_of(unjudged, [&](const Card& next) {
            return Heights(next, card) >= kMostOutOfLine || (LieInLine(next, card) && Widths(next, card) > 0);
        });
    });
    row.insert(row.end(), unjudged.begin(), unjudged.end());
    return row;
}

/// A wrong word is most like the one that is asked for if it begins with most of its letters.
/// What begins the word would have been found before.
std::pair<bool, size_t> Likeness(const Cards& row)
{
    const std::string text = Spell(row);
    size_t rightLetters = text.size();
    while (!RunnerWords::BeginsWord(text.substr(0, rightLetters)))
        --rightLetters;
    return {rightLetters < text.size(), rightLetters};
}

} // namespace

Cards FindLaidWord(const Cards& cards, const JudgedCards& judged)
{
    Cards touched = cards;
    std::erase_if(touched, std::bind_front(&JudgedCards::IsUntouched, &judged));
    if (touched.empty())
        return cards;
    const Cards beginning = Beginning(cards, judged).Find(), laid = judged.Meant(cards);
    // However crooked the row is.
    if (laid.size() > beginning.size() && RunnerWords::BeginsWord(Spell(laid)) && !LeavesOut(laid, cards))
        return laid;
    if (!beginning.empty())
        return beginning;
    Cards seen;
    std::vector<Cards> rows;
    for (const Card& card : touched) {
        if (JudgedCards::LiesAmong(seen, card))
            continue;
        const Cards place = JudgedCards::WithJoined({card}, cards, LieInLine);
        seen.insert(seen.end(), place.begin(), place.end());
        std::ranges::move(RowsIn(place, cards, judged), std::back_inserter(rows));
    }
    rows.push_back(laid); // A row that climbs may seem to be several.
    rows.push_back(WrongGoingOn(cards, judged));
    return *std::ranges::max_element(rows, {}, Likeness);
}

} // namespace Zelto::CardAlphabet
