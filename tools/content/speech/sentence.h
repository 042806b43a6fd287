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

/// Speech that gives every word the same time ticks like a clock.
enum Weight
{
    kPassing = -1, ///< 在, 把 and other words that only hold the sentence together.
    kOrdinary,
    kTelling, ///< The word that the listener waits for: 谁, 太, or the number of things.
};

struct Syllable
{
    std::string pinyin; ///< With "v" for "ü" after "l" and "n".
    Tone tone;
    Weight weight = kOrdinary;
};

enum Ending
{
    kCloses,
    kAsks,
    kPauses, ///< At a comma.
    kRunsOn  ///< Into a word that follows at once, be it English or another clip.
};

/// What is said in one breath: either Mandarin or English. Only a clip's first clause may be silent.
struct Clause
{
    std::vector<Syllable> syllables;
    std::string english;
    bool opens = true; ///< A sentence, rather than going on with one.
    Ending ending = kCloses;
    double pause = 0; ///< In beats, after it.

    bool IsSilent() const { return syllables.empty() && english.empty(); }
};

/// A sentence as it is spoken, with nothing left to guess.
using Sentence = std::vector<Clause>;

} // namespace content
