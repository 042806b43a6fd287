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

} // namespace

LaidWord LaidWord::Read(const CardMemory& table, const std::string& asked)
{
    const auto isLeftOver = std::bind_front(&CardMemory::IsLeftOver, &table);
    const auto isAside = std::bind_front(&CardMemory::IsAside, &table);
    const auto isPushed = [&](const Cards& row) { return std::ranges::all_of(row, isAside); };
    const auto isHeap = [&](const Cards& row) { return isPushed(row) && std::ranges::all_of(row, isLeftOver); };
    const Cards laid = table.Laid();
    const Cards last = table.New().empty() ? laid : table.New();
    const auto goOn = [&](Reading& word, const Cards& row) {
        for (auto card = row.begin(); card != row.end(); ++card) {
            const bool isRight = word.right == word.text.size(), fits = isRight && asked[word.right] == LetterOn(*card);
            word.isVague |= isRight && card != row.begin() && CardRows::Way(card[-1], *card).x > kRoomForOne;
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
                goOn(word, *row);
                if (word.text == asked)
                    return {asked, Verdict::Right};
                word.isVague |= std::ranges::all_of(*row, isLeftOver);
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
