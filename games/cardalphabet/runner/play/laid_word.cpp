#include "games/cardalphabet/runner/play/laid_word.h"

#include <algorithm>
#include <tuple>

#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

using Card = CardMemory::Card;
using Cards = CardMemory::Cards;
using CardRows::Has;

constexpr float kRoomForOne = 2; ///< From middle to middle, in cards.

char LetterOn(const Card& card)
{
    return RunnerWords::Small(card.text[0]);
}

/// One or more rows, as far as they have been read.
struct Reading
{
    std::string text;
    Cards cards;
    size_t last = 0;      ///< So many letters were laid last,
    size_t right = 0;     ///< and so many are right, from the first on.
    bool isVague = false; ///< The next letter's place was left free, or nobody has laid one of the rows.
};

/// To the right, or in the next row.
bool Follows(const Card& card, const Card& next)
{
    const Vec2 way = CardRows::Way(card, next);
    return way.y > 0.5f || (way.x > 0.5f && way.y > -0.5f);
}

/// All of these, in reading order, whatever rows they make.
bool Spell(const Cards& cards, std::string_view asked, const Card* last = nullptr)
{
    const auto goesOn = [&](const Card& card) {
        return LetterOn(card) == asked[0] && (!last || Follows(*last, card)) &&
               Spell(CardRows::Without({card}, cards), asked.substr(1), &card);
    };
    return cards.size() == asked.size() && (asked.empty() || std::ranges::any_of(cards, goesOn));
}

} // namespace

LaidWord LaidWord::Read(const CardMemory& table, const std::string& asked)
{
    const auto isLeftOver = std::bind_front(&CardMemory::IsLeftOver, &table);
    const auto isAside = std::bind_front(&CardMemory::IsAside, &table);
    const auto isPushed = [&](const Cards& row) { return std::ranges::all_of(row, isAside); };
    const auto isHeap = [&](const Cards& row) { return isPushed(row) && std::ranges::all_of(row, isLeftOver); };
    const Cards laid = table.Laid();
    Cards touched = table.Lying(), withCovered = laid;
    std::erase_if(touched, [&](const Card& card) { return isLeftOver(card) != isAside(card); });
    std::ranges::copy(table.Under(), std::back_inserter(withCovered));
    for (const Cards& all : {laid, touched, withCovered})
        if (Spell(all, asked))
            return {asked, Verdict::Right};

    const Cards last = table.New().empty() ? laid : table.New();
    const auto goOn = [&](Reading& word, const Cards& row) {
        for (auto card = row.begin(); card != row.end(); ++card) {
            const bool isRight = word.right == word.text.size(), fits = isRight && asked[word.right] == LetterOn(*card);
            const bool isGap = isRight && card != row.begin() && CardRows::Way(card[-1], *card).x > kRoomForOne;
            if (!fits && isGap && isLeftOver(*card))
                break;
            word.isVague |= isGap;
            if (!fits && isAside(*card) && !isPushed(row))
                continue;
            word.text += LetterOn(*card);
            word.cards.push_back(*card);
            word.last += Has(last, *card);
            word.right += fits;
        }
    };

    Reading meant;
    for (const Cards& cards : {laid, table.Lying()}) {
        const std::vector<Cards> rows = CardRows::RowsOf(cards);
        for (auto first = rows.begin(); first != rows.end(); ++first) {
            Reading word;
            for (auto row = first; row != rows.end() && word.right == word.text.size(); ++row) {
                if (row != first && (isHeap(*first) || isHeap(*row)))
                    continue;
                const bool isFar = !word.cards.empty() && CardRows::Without(laid, *row).size() == row->size() &&
                                   std::abs(CardRows::Way(word.cards.back(), row->front()).y) > kRoomForOne;
                goOn(word, *row);
                if (word.text == asked && !isFar)
                    return {asked, Verdict::Right};
                if (word.text == asked)
                    break;
                word.isVague |= isFar || std::ranges::all_of(*row, isLeftOver);
                const bool isTooLong = word.text.size() > asked.size();
                if (word.last > 0 && !(word.isVague && isTooLong) &&
                    std::tie(word.last, word.right) > std::tie(meant.last, meant.right))
                    meant = word;
            }
        }
    }
    const auto isMissing = [&](const Card& card) {
        return LetterOn(card) == asked[meant.right] && !Has(meant.cards, card);
    };
    if (meant.text.size() > asked.size())
        return {meant.text, Verdict::TooMany};
    if (meant.right == meant.text.size())
        return {meant.text, Verdict::Begun};
    return {meant.text, meant.isVague || std::ranges::any_of(laid, isMissing) ? Verdict::Unclear : Verdict::Wrong};
}

} // namespace Zelto::CardAlphabet
