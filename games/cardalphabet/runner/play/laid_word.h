#pragma once

#include "games/kit/cards/card_memory.h"

namespace Zelto::CardAlphabet {

/// What the child means by the letters on the table:
/// 1. Letters that are about level are a row, and a word may go on in the next row.
/// 2. Any rows that spell the word are right, also those that lay there before, and so are the letters that were touched
///    for it if they are just those of the word.
/// 3. Otherwise the child means a row with a letter that it has laid last, as far as it is right.
/// 4. If the letter that is missing there lies elsewhere, or its place was left free, nobody can say what is wrong.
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
    Verdict verdict = Verdict::Begun;

    static LaidWord Read(const CardMemory& table, const std::string& asked);
};

} // namespace Zelto::CardAlphabet
