#pragma once

#include <string>
#include <vector>

#include "tools/content/speech/sentence.h"

namespace content {

/// A character of a clause, and how a dictionary reads it there.
struct ReadCharacter
{
    std::string character;
    Syllable syllable;
    int before = 0, after = 0; ///< Characters of the same word. Known only for the words in the table of readings.

    bool IsInWord() const { return before + after > 0; }
};

/// The syllables as they sound among others: some change their tone, some are said in passing.
std::vector<Syllable> InRunningSpeech(const std::vector<ReadCharacter>& clause);

} // namespace content
