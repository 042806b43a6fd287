/*
 * Finds the word that the cards on the table are meant to spell and judges it against the one
 * asked for. Read tries runs of rows, first from the laid cards alone and then from all that lie
 * there, and returns at once when one spells the word. Otherwise the reading with the highest rank
 * is judged.
 */
#include "games/cardalphabet/runner/play/laid_word.h"

#include <algorithm>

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
    bool isVague = false; ///< Room was left for a letter, or nothing was laid in one of the rows.
};

std::string TextOf(const Cards& cards)
{
    std::string text;
    for (const Card& card : cards)
        text += LetterOn(card);
    return text;
}

} // namespace

LaidWord LaidWord::Read(const CardMemory& table, const std::string& asked)
{
    const Cards laid = table.Laid(), last = table.New().empty() ? laid : table.New();
    const auto isLaid = std::bind_front(Has, laid);
    const auto countRight = [&](const std::string& text) {
        return size_t(std::ranges::mismatch(text, asked).in1 - text.begin());
    };
    // Pairs compare their first member first, so newly laid cards outweigh right letters: for
    // "cat", "cx" from two new cards ranks (2, 1) and beats "ca" with one new card, (1, 2).
    const auto rank = [&](const Reading& word) {
        return std::pair(std::ranges::count_if(word.cards, std::bind_front(Has, last)), countRight(word.text));
    };
    const auto goOn = [&](Reading& word, const Cards& row) {
        for (auto card = row.begin(); card != row.end(); ++card) {
            word.isVague |= card != row.begin() && CardRows::Way(card[-1], *card).x > kRoomForOne;
            const bool isBetween = !word.text.empty() && std::any_of(card, row.end(), isLaid);
            // A laid card is taken even if it is wrong, so that the mistake shows in the text.
            // Another card must continue the word, or be untouched and stand between what was read
            // and a laid card.
            if (!isLaid(*card) && !(isBetween && table.IsUntouched(*card)) &&
                !asked.starts_with(word.text + LetterOn(*card)))
                continue;
            word.text += LetterOn(*card);
            word.cards.push_back(*card);
        }
    };

    Reading meant;
    for (const Cards& cards : {laid, table.Lying()}) {
        const std::vector<Cards> rows = CardRows::RowsOf(cards);
        for (auto first = rows.begin(); first != rows.end(); ++first) {
            Reading word;
            for (auto row = first; row != rows.end() && asked.starts_with(word.text); ++row) {
                const bool isFar =
                    !word.cards.empty() && CardRows::Way(word.cards.back(), row->front()).y > kRoomForOne;
                const bool isOld = std::ranges::none_of(*row, isLaid);
                // After "ca" of "cat", an old row "t" is read, but "tx" is passed over whole.
                if (isOld && (isFar || !asked.starts_with(word.text + TextOf(*row))))
                    continue;
                goOn(word, *row);
                if (word.text == asked)
                    return {asked, Verdict::Right};
                word.isVague |= isOld;
                // The comparison is strict, so a tie keeps the earlier reading, and laid cards
                // alone come first.
                if (rank(word).first > 0 && rank(word) > rank(meant))
                    meant = word;
            }
        }
    }
    if (meant.text.size() > asked.size())
        return {meant.text, Verdict::TooMany};
    if (asked.starts_with(meant.text))
        return {meant.text, Verdict::Begun};
    // Here the text is neither too long nor a beginning of the word, so the first difference lies
    // within `asked`: for "cx" and "cat" it is at 1, the "a".
    const char missing = asked[countRight(meant.text)];
    const bool liesElsewhere = TextOf(CardRows::Without(meant.cards, laid)).find(missing) != std::string::npos;
    return {meant.text, meant.isVague || liesElsewhere ? Verdict::Unclear : Verdict::Wrong};
}

} // namespace Zelto::CardAlphabet
