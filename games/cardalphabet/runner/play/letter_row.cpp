/*
 * Measures how letter cards lie to each other and uses that to order rows and judge them against
 * the word asked for. Widths and Heights turn positions into card lengths, the tests of two cards
 * compare these with the limits, and ReadOn, LiesBelow and Insert build on both. Nothing is kept
 * between calls; the word and its length are fetched from RunnerWords each time.
 */
#include "games/cardalphabet/runner/play/letter_row.h"

#include <algorithm>

#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kLeastRowHeight = 1;
constexpr float kLeastBelow = 0.6f; ///< What lies less low belongs to a crooked row.

std::string AskedWord()
{
    return LowerCase(RunnerWords::Data().CurrentQuestion().word.text);
}

std::string Spell(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += LowerCase(card.text);
    return text;
}

/// `rowBegin` is the first letter of the row that is being read.
bool ReadOn(Cards& read, size_t rowBegin, const Cards& cards)
{
    // Searches with backtracking: each call adds one card, and a branch is given up as soon as its
    // text no longer begins the word. A failed branch takes its card off again, so `read` is
    // unchanged when the result is false.
    if (read.size() == cards.size())
        return true;
    for (const Card& card : cards) {
        const bool isOnRight = read.empty() || (Widths(read.back(), card) > kHalfCard &&
                                                std::abs(Heights(read.back(), card)) < kLeastRowHeight);
        const bool beginsRow =
            !isOnRight && Widths(read.back(), card) < 0 && Heights(read[rowBegin], card) > kMostOutOfLine;
        // Once a lower row has begun, cards level with the very first letter or above it are
        // barred, or the search could climb back up.
        const bool isBackInFirst = rowBegin > 0 && Heights(read.front(), card) < kHalfCard;
        if (IsIn(read, card) || isBackInFirst || (!isOnRight && !beginsRow))
            continue;
        read.push_back(card);
        if (RunnerWords::BeginsWord(Spell(read)) && ReadOn(read, beginsRow ? read.size() - 1 : rowBegin, cards))
            return true;
        read.pop_back();
    }
    return false;
}

} // namespace

float Widths(const Card& card, const Card& other)
{
    // The result is negative if `other` lies to the left. The unit is the width of the first card,
    // so swapping the two merely flips the sign if they are equally wide.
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

bool LieOverEachOther(const Card& card, const Card& other)
{
    return std::abs(Widths(card, other)) < kHalfCard && std::abs(Heights(card, other)) < kLeastRowHeight;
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
    // The mean of both offsets is the distance from the height midway between the neighbours,
    // which allows for a sloping row. With neighbours at 0 and 0.8, a card at 1 is 0.6 off and
    // passes, while one at 1.2 is 0.8 off and fails.
    return Widths(before, card) > kHalfCard && Widths(card, after) > kHalfCard && LieInLine(before, after) &&
           std::abs(Heights(before, card) + Heights(after, card)) / 2 < kMostOfOthersOutOfLine;
}

/// What goes on to the right lies lower, since the row may be crooked. As it may slope, too, a row below is compared
/// with what is above it, and with the beginning of the last one.
bool LiesBelow(const Cards& row, const Card& card)
{
    // The row must hold at least one card.
    const bool isOnRight = Widths(row.back(), card) > kHalfCard;
    size_t first = row.size() - 1; // Of the row that ends here.
    while (first > 0 && LieInLine(row[first - 1], row[first]) && Widths(row[first - 1], row[first]) > 0)
        --first;
    Cards above = row;
    // The first card of the last row is kept however far away it is, so `above` can't be empty and
    // the test below can't pass for want of cards.
    std::erase_if(above, [&, begin = row[first]](const Card& other) {
        return std::abs(Widths(other, card)) > kNextPlace && !other.SameAs(begin);
    });
    return std::ranges::all_of(isOnRight ? row : above, [&](const Card& other) {
        return Heights(other, card) >= (isOnRight ? kMostOutOfLine : kLeastBelow);
    });
}

void Insert(Cards& row, const Card& card)
{
    // This place is for a card that is in line or level with none: the end, or ahead of the
    // trailing cards that lie well below it.
    size_t place = row.size();
    while (place > 0 && Heights(card, row[place - 1]) >= kMostOutOfLine)
        --place;
    float least = std::numeric_limits<float>::max();
    for (size_t i = 0; i < row.size(); ++i)
        if ((LieInLine(row[i], card) || LieLevel(row[i], card)) && Distance(row[i], card) < least) {
            least = Distance(row[i], card);
            place = Widths(row[i], card) > 0 ? i + 1 : i;
        }
    // With C at 0 and T at 1 on one level, a card at 0.7 would go between them, but it is only 0.3
    // from T, so it is put at the end.
    const bool hasNoRoom = place > 0 && place < row.size() && LieInLine(row[place - 1], row[place]) &&
                           !StandsBetween(card, row[place - 1], row[place]);
    row.insert(hasNoRoom ? row.end() : row.begin() + ptrdiff_t(place), card);
}

Cards Among(Cards cards, const Cards& others)
{
    std::erase_if(cards, [&](const Card& card) { return !IsIn(others, card); });
    return cards;
}

bool IsWhole(const Cards& row)
{
    return std::ssize(row) == RunnerWords::Data().cardNumLimit;
}

bool IsTooLong(const Cards& row)
{
    return std::ssize(row) > RunnerWords::Data().cardNumLimit;
}

Cards RightOf(Cards row)
{
    // An empty row is the last stop, so BeginsWord has to accept the empty text.
    while (!RunnerWords::BeginsWord(Spell(row)))
        row.pop_back();
    return row;
}

bool HasWhole(const Cards& row)
{
    Cards right;
    // Each card that doesn't continue the word is dropped at once, so for "cat" the row C, X, A, T
    // counts as whole.
    for (const Card& card : row) {
        right.push_back(card);
        right = RightOf(right);
    }
    return IsWhole(right);
}

Cards ReadAsWord(const Cards& cards)
{
    Cards read;
    return !IsTooLong(cards) && ReadOn(read, 0, cards) ? read : Cards();
}

bool HasExchanged(const Cards& row)
{
    const std::string word = AskedWord(), text = Spell(row);
    return text != word && std::ranges::is_permutation(text, word);
}

bool IsInItsPlace(const Cards& row, const Card& card)
{
    const std::string word = AskedWord();
    // An absent card gets the place row.size(), which the test below turns into false.
    const size_t place = PlaceIn(row, card);
    return place < std::min(row.size(), word.size()) && word[place] == RunnerWords::Small(card.text[0]);
}

bool HasRoomForMissing(const Cards& row)
{
    const std::string word = AskedWord();
    size_t place = 0;
    for (size_t i = 0; i < row.size(); ++i) {
        // A gap is rounded to whole places, but counts as at least one, and a new row goes on at
        // the next place. For "cat", C and T 2.1 apart give place 2, which fits; 1.1 apart gives
        // place 1, where "a" belongs.
        if (i > 0)
            place += LieInLine(row[i - 1], row[i]) ? size_t(std::max(std::lround(Widths(row[i - 1], row[i])), 1L)) : 1;
        if (place >= word.size() || word[place] != RunnerWords::Small(row[i].text[0]))
            return false;
    }
    return true;
}

Cards Merged(Cards word, const Cards& row)
{
    // Cards go in one after another, so one that was just inserted can be the neighbour of the
    // next.
    for (const Card& card : row)
        if (!IsIn(word, card))
            Insert(word, card);
    return word;
}

} // namespace Zelto::CardAlphabet
