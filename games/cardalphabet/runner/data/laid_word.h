#pragma once

#include "games/kit/cards/card_memory.h"

namespace Zelto::CardAlphabet {

/// What the child means by the letters on the table:
/// 1. Letters that are about level are a row, and a word may go on in the next row.
/// 2. Any rows that spell the word are right, be it of the laid letters alone or of all. An old letter counts only
///    where it fits, or if it was left between others of the word, and a row of old ones only as a whole.
/// 3. Otherwise the rows with most of the letters laid last are meant, and of equals those that begin right longest.
/// 4. If the missing letter was laid elsewhere, a place was left free, or a row of old ones comes first, nobody can say
///    what is wrong.
struct LaidWord
{
    enum class Verdict
    {
        Begun,
        Right,
        TooMany, ///< More letters than the word has, whatever they are.
        Wrong,
        Unclear ///< Something is wrong, but not clearly what. The word is spelled.
    };

    std::string text; ///< In small letters.
    Verdict verdict = Verdict::Wrong;
    CardMemory::Cards cards;

    static LaidWord Read(const CardMemory& table, const std::string& asked);
};

} // namespace Zelto::CardAlphabet
