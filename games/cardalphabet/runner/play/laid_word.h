#pragma once

#include "games/kit/cards/card_memory.h"

namespace Zelto::CardAlphabet {

/// What the child means by the letters on the table:
/// 1. Letters that are about level are a row, and a word may go on in the next row.
/// 2. Any rows that spell the word are right. A letter that wasn't laid for it counts only where it fits, but may not
///    be left in the middle, and a row of such letters counts only as a whole.
/// 3. Otherwise the child means the rows with most of the letters that it has laid last, as far as they are right.
/// 4. If the missing letter lies elsewhere, its place was left free, or it follows a row in which nothing was laid,
///    nobody can say what is wrong.
struct LaidWord
{
    enum class Verdict
    {
        Begun,
        Right,
        TooMany,
        Wrong,
        Unclear ///< Something is, and the word is asked for once more.
    };

    std::string text; ///< In small letters.
    Verdict verdict = Verdict::Wrong;
    CardMemory::Cards cards;

    static LaidWord Read(const CardMemory& table, const std::string& asked);
};

} // namespace Zelto::CardAlphabet
