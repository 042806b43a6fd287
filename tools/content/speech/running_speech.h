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
    bool endsWord = false; ///< Known only for the words in the table of readings.
};

/// The syllables as they sound among others: some change their tone, some are said in passing.
std::vector<Syllable> InRunningSpeech(const std::vector<ReadCharacter>& clause);

} // namespace content
