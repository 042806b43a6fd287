#pragma once

#include <optional>
#include <vector>

#include "tools/content/sound/instruments.h"
#include "tools/content/sound/wave.h"

namespace content {

constexpr int kSynthesiserRate = 44100;

struct Note
{
    const Instrument* instrument;
    double start, seconds;
    float pitch, endPitch; ///< In semitones; 60 is middle C.
    float level;
    float pan; ///< -1 is left, 1 right.
};

struct Score
{
    std::vector<Note> notes;
    std::optional<double> seconds; ///< Without it, the sound ends when all has rung out.
    bool loops = false;            ///< What rings over the end is heard at the start.
    float room = 0.2f;             ///< How much of an echo, 0 to 1.
    float loudness = 0.16f;
};

Wave Synthesise(const Score& score);

} // namespace content
