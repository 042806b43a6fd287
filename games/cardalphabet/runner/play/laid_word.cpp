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

/// A row that can be read as the word: all cards that were laid at one place, with any of the old ones in line with
/// them, and in the end what lies elsewhere. That is what has just been laid, or all that was laid below, where the
/// word may go on. Nothing that is left out stands between them.
std::vector<Cards> RowsIn(const Cards& place, const Cards& cards, const JudgedCards& judged)
{
    const Cards laid = judged.Laid(place), allLaid = judged.Laid(cards), unjudged = judged.Unjudged(cards);
    Cards old = place;
    std::erase_if(old, [&](const Card& card) {
        return JudgedCards::LiesAmong(laid, card) || (!laid.empty() && !IsInLine(laid, card));
    });
    std::vector<Cards> rows;
    for (Cards& meant : JudgedCards::ChoicesOf(old)) {
        meant.insert(meant.end(), laid.begin(), laid.end());
        for (const bool goesOnBelow : {false, true}) {
            Cards row, elsewhere;
            for (const Card& card : cards) {
                const bool isNew = JudgedCards::LiesAmong(unjudged, card);
                if (JudgedCards::LiesAmong(meant, card) || (isNew && IsInLine(meant, card)))
                    row.push_back(card);
                else if (goesOnBelow ? JudgedCards::LiesAmong(allLaid, card) && LiesBelow(meant, card) : isNew)
                    elsewhere.push_back(card);
            }
            row.insert(row.end(), elsewhere.begin(), elsewhere.end());
            const auto isInTheWay = [&](const Card& card) {
                return !JudgedCards::LiesAmong(row, card) && LiesBetween(row, card);
            };
            if (!row.empty() && std::ranges::none_of(cards, isInTheWay))
                rows.push_back(std::move(row));
        }
    }
    return rows;
}

/// The greater, the more it is like the word. Old cards that only lengthen a beginning have not been laid for it.
auto Rate(const Cards& row, const JudgedCards& judged)
{
    std::string text;
    for (const Card& card : row)
        text += LowerCase(card.text);
    size_t right = text.size();
    while (!RunnerWords::BeginsWord(std::string_view(text).substr(0, right)))
        --right;
    const bool isWord = RunnerWords::Data().CurrentQuestion().word.IsSpelledBy(text),
               isBeginning = right == text.size();
    return std::tuple(isWord, isBeginning, isBeginning ? judged.Laid(row).size() : right, -std::ssize(row));
}

} // namespace

Cards FindLaidWord(const Cards& cards, const JudgedCards& judged)
{
    if (std::ranges::all_of(cards, std::bind_front(&JudgedCards::IsUntouched, &judged)))
        return cards;
    // It may lie in one row, or side by side, and elsewhere what was wrong or has been taken from the last one.
    std::vector<Cards> places{cards};
    for (const auto areJoined : {JudgedCards::LieInLine, JudgedCards::LieSideBySide})
        for (const Card& card : judged.Laid(cards))
            places.push_back(JudgedCards::WithJoined({card}, cards, areJoined));
    Cards best;
    for (const Cards& place : places)
        for (Cards& row : RowsIn(place, cards, judged))
            if (best.empty() || Rate(row, judged) > Rate(best, judged))
                best = std::move(row);
    return best.empty() ? cards : best;
}

} // namespace Zelto::CardAlphabet
