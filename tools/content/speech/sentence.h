#pragma once

#include <string>
#include <vector>

namespace content {

enum Tone
{
    kHigh = 1,
    kRising,
    kLow,
    kFalling,
    kLight
};

struct Syllable
{
    std::string pinyin; ///< With "v" for "ü" after "l" and "n".
    Tone tone;
};

/// What is said in one breath: either Mandarin or English.
struct Clause
{
    std::vector<Syllable> syllables;
    std::string english;
    double pause = 0; ///< In beats, after it.
};

/// A sentence as it is spoken, with nothing left to guess.
using Sentence = std::vector<Clause>;

} // namespace content
