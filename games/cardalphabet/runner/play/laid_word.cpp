#include "games/cardalphabet/runner/play/laid_word.h"

#include <ranges>

#include "engine/base/names.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

using Card = JudgedCards::Card;
using Cards = JudgedCards::Cards;

bool IsInLine(const Cards& cards, const Card& card)
{
    return std::ranges::any_of(cards, std::bind_front(JudgedCards::LieInLine, card));
}

bool LiesBelow(const Cards& cards, const Card& card)
{
    const auto middle = [](const Card& one) { return Card::GetRect(one.coordinates).CenterY(); };
    return !IsInLine(cards, card) && middle(card) > std::ranges::max(cards | std::views::transform(middle));
}

/// Some of them lie on its left and some on its right.
bool LiesBetween(const Cards& cards, const Card& card)
{
    const auto leftOf = [](const Card& one) { return Card::GetRect(one.coordinates).left; };
    Cards before = cards, after = cards;
    std::erase_if(before, [&](const auto& other) { return leftOf(other) >= leftOf(card); });
    std::erase_if(after, [&](const auto& other) { return leftOf(other) <= leftOf(card); });
    return IsInLine(before, card) && IsInLine(after, card);
}

std::string Spell(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += LowerCase(card.text);
    return text;
}

bool IsWord(const Cards& row)
{
    return RunnerWords::Data().CurrentQuestion().word.IsSpelledBy(Spell(row));
}

/// Letters that lie in a row and begin the word, whatever else lies on the table: it was pushed away, or belongs to
/// another word.
class Beginning
{
public:
    Beginning(const Cards& cards, const JudgedCards& judged) : mCards(cards), mJudged(judged) {}

    Cards Find(std::string_view letters) { return GoesOn(letters) ? mRow : Cards(); }

private:
    bool GoesOn(std::string_view letters)
    {
        if (letters.empty())
            return !(IsWord(mRow) ? mJudged.Laid(mRow) : mJudged.Unjudged(mRow)).empty() && std::ranges::none_of(mCards, [this](const Card& card) {
                return !JudgedCards::LiesAmong(mRow, card) && Disturbs(card);
            });
        for (const Card& card : mCards) {
            if (LowerCase(card.text) != letters.substr(0, 1) ||
                (!mRow.empty() && !(Widths(mRow.back(), card) > kColumn && JudgedCards::LieInLine(mRow.back(), card))))
                continue;
            mRow.push_back(card);
            if (GoesOn(letters.substr(1)))
                return true;
            mRow.pop_back();
        }
        return false;
    }

    /// It stands between them, or was laid to them.
    bool Disturbs(const Card& card) const
    {
        const auto isAbove = [&](const Card& other) { return std::abs(Widths(card, other)) <= kColumn; };
        if (std::ranges::any_of(mRow, isAbove))
            return false;
        if (LiesBetween(mRow, card))
            return true;
        const Cards laid = mJudged.Laid({card});
        return !laid.empty() && ((!mJudged.Unjudged(laid).empty() && IsInLine(mRow, card)) ||
                                 std::ranges::any_of(mRow, std::bind_front(JudgedCards::LieSideBySide, card)));
    }

    static float Widths(const Card& card, const Card& other)
    {
        const auto one = Card::GetRect(card.coordinates), two = Card::GetRect(other.coordinates);
        return (two.CenterX() - one.CenterX()) / one.Width();
    }

    static constexpr float kColumn = 0.5f;

    const Cards& mCards;
    const JudgedCards& mJudged;
    Cards mRow;
};

/// A row that can be read as the word: all cards that were laid at one place since it is asked for, with any of the
/// others in line with them, and in the end what lies elsewhere. That is what has just been laid, or all that was laid
/// below, where the word may go on. Nothing that is left out stands between them.
std::vector<Cards> RowsIn(const Cards& place, const Cards& cards, const JudgedCards& judged)
{
    const Cards laid = judged.Laid(place), allLaid = judged.Laid(cards), unjudged = judged.Unjudged(cards);
    const Cards unspent = judged.Unspent(place);
    Cards old = place;
    std::erase_if(old, [&](const Card& card) {
        return JudgedCards::LiesAmong(laid, card) || (!unspent.empty() && !IsInLine(unspent, card));
    });
    const auto isLaterBelow = [&](const Cards& meant, const Card& card) {
        return LiesBelow(meant, card) &&
               std::ranges::all_of(meant, std::bind_front(&JudgedCards::IsLater, &judged, card));
    };
    const auto isUntouched = std::bind_front(&JudgedCards::IsUntouched, &judged);
    std::vector<Cards> rows;
    for (size_t choice = 0; choice < JudgedCards::CountChoices(old); ++choice) {
        Cards meant = JudgedCards::Choice(old, choice);
        meant.insert(meant.end(), laid.begin(), laid.end());
        if (meant.empty())
            continue;
        for (const bool goesOnBelow : {false, true}) {
            Cards row, elsewhere;
            for (const Card& card : cards) {
                const bool isNew = JudgedCards::LiesAmong(unjudged, card);
                if (JudgedCards::LiesAmong(meant, card) || (isNew && IsInLine(meant, card)))
                    row.push_back(card);
                else if (goesOnBelow ? JudgedCards::LiesAmong(allLaid, card) && isLaterBelow(meant, card) : isNew)
                    elsewhere.push_back(card);
            }
            const bool isOwnRow = !judged.Laid(meant).empty() && std::ranges::none_of(meant, isUntouched);
            if (!elsewhere.empty() && !isOwnRow) // Old cards say nothing of what has just been laid elsewhere.
                continue;
            Cards whole = row;
            whole.insert(whole.end(), elsewhere.begin(), elsewhere.end());
            if (goesOnBelow || !RunnerWords::BeginsWord(Spell(whole))) // A right letter has yet to come to its place.
                row = std::move(whole);
            const auto isMissed = [&](const Card& card) {
                return !JudgedCards::LiesAmong(row, card) &&
                       (LiesBetween(row, card) || (goesOnBelow && JudgedCards::LiesAmong(unjudged, card)));
            };
            if (std::ranges::none_of(cards, isMissed))
                rows.push_back(std::move(row));
        }
    }
    return rows;
}

/// How much it is like the word.
struct Rate
{
    bool isWord, isBeginning;
    size_t letters; ///< Of a beginning, those that were laid for it, else those that are right.
    std::ptrdiff_t fewness;

    auto operator<=>(const Rate&) const = default;
};

/// It is only a beginning if nothing new lies elsewhere.
Rate RateOf(const Cards& row, const Cards& cards, const JudgedCards& judged)
{
    const std::string text = Spell(row);
    size_t right = text.size();
    while (!RunnerWords::BeginsWord(std::string_view(text).substr(0, right)))
        --right;
    const bool isBeginning = right == text.size() && std::ranges::all_of(judged.Unjudged(cards), [&](const Card& card) {
                                 return JudgedCards::LiesAmong(row, card);
                             });
    return {IsWord(row), isBeginning,
            isBeginning ? judged.Unspent(row).size() : right, -std::ssize(row)};
}

} // namespace

Cards FindLaidWord(const Cards& cards, const JudgedCards& judged)
{
    Cards touched = cards;
    std::erase_if(touched, std::bind_front(&JudgedCards::IsUntouched, &judged));
    if (touched.empty())
        return cards;
    const std::string_view word = RunnerWords::Data().CurrentQuestion().word.text;
    if (const Cards row = Beginning(cards, judged).Find(word); !row.empty())
        return row;
    // It may lie in one row, or side by side, and elsewhere what was wrong or has been taken from the last one.
    std::vector<Cards> places;
    for (const auto areJoined : {JudgedCards::LieInLine, JudgedCards::LieSideBySide})
        for (const Card& card : touched) {
            Cards place = JudgedCards::WithJoined({card}, cards, areJoined);
            const auto isSame = [&](const Cards& other) { return std::ranges::equal(place, other, &Card::SameAs); };
            if (std::ranges::none_of(places, isSame))
                places.push_back(std::move(place));
        }
    Cards best = cards;
    std::optional<Rate> bestRate;
    const auto consider = [&](const Cards& place, bool isScattered) {
        for (Cards& row : RowsIn(place, cards, judged))
            if (const Rate rate = RateOf(row, cards, judged);
                (!bestRate || rate > *bestRate) && (rate.isBeginning || !isScattered)) {
                bestRate = rate;
                best = std::move(row);
            }
    };
    for (const Cards& place : places)
        consider(place, false);
    consider(cards, true);
    for (size_t length = word.size() - 1; length > 0 && !RunnerWords::BeginsWord(Spell(best)); --length)
        if (Cards row = Beginning(cards, judged).Find(word.substr(0, length)); !row.empty())
            best = std::move(row);
    return best;
}

} // namespace Zelto::CardAlphabet
