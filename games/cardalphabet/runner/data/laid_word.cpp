/*
 * Works out which of the cards on the table the child means as the word, and how that attempt
 * stands. Read builds candidates from each starting row, first from the laid cards and then from
 * all that lie there. An exact match ends the search at once; otherwise the best-ranked candidate
 * gets its verdict at the end. Cards are read as small letters, so `asked` must be in small
 * letters too.
 */
#include "games/cardalphabet/runner/data/laid_word.h"

#include <algorithm>

#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {
namespace {

using Card = CardMemory::Card;
using Cards = CardMemory::Cards;
using CardRows::Has;

constexpr float kRoomForOne = 2; ///< From middle to middle, in cards.

std::string TextOf(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += RunnerWords::Small(card.text[0]);
    return text;
}

} // namespace

LaidWord LaidWord::Read(const CardMemory& table, const std::string& asked)
{
    using enum Verdict;
    // If nothing is new, all laid cards count as the last ones.
    const Cards laid = table.Laid(), last = table.New().empty() ? laid : table.New();
    const auto isLaid = std::bind_front(Has, laid);
    // The length of the common beginning: "cut" against "cat" gives 1.
    const auto countRight = [&](const std::string& text) {
        return size_t(std::ranges::mismatch(text, asked).in1 - text.begin());
    };
    // Pairs compare by their first part, so the number of cards laid last decides, and the right
    // beginning only breaks ties.
    const auto rank = [&](const LaidWord& word) {
        return std::pair(std::ranges::count_if(word.cards, std::bind_front(Has, last)), countRight(word.text));
    };

    LaidWord meant;
    for (const Cards& cards : {laid, table.Lying()}) {
        const std::vector<Cards> rows = CardRows::RowsOf(cards);
        for (auto first = rows.begin(); first != rows.end(); ++first) {
            LaidWord word;
            for (auto row = first; row != rows.end() && asked.starts_with(word.text); ++row) {
                // A row with no laid card joins whole or is skipped. After "c" of "cat", an old
                // row "at" joins if it is near, but "ab" does not.
                if (std::ranges::none_of(*row, isLaid)) {
                    const bool isNear =
                        word.cards.empty() || CardRows::Way(word.cards.back(), row->front()).y < kRoomForOne;
                    if (!isNear || !asked.starts_with(word.text + TextOf(*row)))
                        continue;
                    word.verdict = Unclear;
                }
                for (const Card& card : *row) {
                    const std::string text = word.text + TextOf({card});
                    // An old card that does not fit still counts if it is untouched, has letters
                    // before it and a laid card after it in its row.
                    const bool isInMiddle =
                        !word.text.empty() && table.IsUntouched(card) && std::any_of(&card, &row->back() + 1, isLaid);
                    if (!isLaid(card) && !isInMiddle && !asked.starts_with(text))
                        continue;
                    if (!word.cards.empty() && CardRows::Way(word.cards.back(), card).x > kRoomForOne)
                        word.verdict = Unclear;
                    word.text = text;
                    word.cards.push_back(card);
                }
                // The cards stay empty in this result; only text and verdict are filled.
                if (word.text == asked)
                    return {asked, Right};
                // Strictly greater, so on a tie the earlier candidate stays, and laid cards alone
                // come before all cards.
                if (rank(word) > rank(meant))
                    meant = word;
            }
        }
    }
    // If the text begins with the whole word, this reads the terminating null character, which a
    // const string allows at its size.
    const char missing = asked[countRight(meant.text)];
    // Never more than the length of `asked`, so substr below cannot throw. With "cat" asked, an
    // old "c" and a new "a" in a row before it, this is 1 and "at" begins with "a": Unclear.
    const size_t kept = countRight(TextOf(CardRows::Without(table.Lying(), laid))); // Of the last word.
    // Length is tested before anything else. Where none of these branches applies, the verdict
    // from the reading stays, Wrong or Unclear.
    if (meant.text.size() > asked.size())
        meant.verdict = TooMany;
    else if (asked.starts_with(meant.text))
        meant.verdict = Begun;
    else if (TextOf(CardRows::Without(laid, meant.cards)).find(missing) != std::string::npos ||
             (kept > 0 && asked.substr(kept).starts_with(meant.text)))
        meant.verdict = Unclear;
    return meant;
}

} // namespace Zelto::CardAlphabet
