#pragma once

#include <string>
#include <vector>

#include "tools/content/speech/sentence.h"
#include "tools/content/speech/speakers.h"

namespace content {

constexpr int kSpeechRate = 22050;

struct DecodedSound
{
    std::vector<float> samples; ///< Of the first channel.
    double rate;
};

DecodedSound DecodeOgg(const std::string& path);

/// One syllable as a speaker's throat sounds it, marked so that it can be given any length and pitch.
struct Recording
{
    std::vector<float> samples;
    int start = 0;           ///< Of the first consonant.
    std::vector<int> pulses; ///< One for each period of the voiced part, which runs to the syllable's end.

    /// Silence outside.
    float At(int i) const { return i >= 0 && i < std::ssize(samples) ? samples[i] : 0; }
};

/// The tone is laid on afterwards, so another tone's recording serves where the right one is missing or rough.
Recording RecordingOf(const Syllable& syllable, const Speaker& speaker);

} // namespace content
