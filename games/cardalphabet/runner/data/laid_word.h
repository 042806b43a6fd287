#pragma once

#include "games/kit/cards/card_memory.h"

namespace Zelto::CardAlphabet {

/// What the child means by the letters on the table:
/// 1. Letters that are about level are a row, and a word may go on in the next row.
/// 2. Any rows that spell the word are right, be it of the laid letters alone or of all. An old letter counts only
///    where it fits, but may not be left in the middle, and a row of old ones counts only as a whole.
/// 3. Otherwise the rows with most of the letters laid last are meant, and of equals those that begin right longest.
/// 4. If the missing letter lies elsewhere, its place was left free, or it follows a row of old ones, nobody can say
///    what is wrong.
struct LaidWord
{
    enum class Verdict
    {
        Begun,
        Right,
        TooMany,
        Wrong,
        Unclear ///< Something is wrong, but not clearly what. The word is asked for once more.
    };

    std::string text; ///< In small letters.
    Verdict verdict = Verdict::Wrong;
    CardMemory::Cards cards;

    static LaidWord Read(const CardMemory& table, const std::string& asked);
};

} // namespace Zelto::CardAlphabet
