#pragma once

#include <string>

#include "tools/content/sound/wave.h"

namespace content {

struct EnglishSpeech
{
    Wave wave;            ///< Without silence before or after.
    std::string phonemes; ///< In ARPAbet: "ae p ax l".
};

/// A capital that stands alone is that letter's name, and a letter between slashes its sound: "A says /a/".
/// The length is in proportion to `stretch`; 1 is the pace of an adult's talk.
EnglishSpeech SpeakEnglish(const std::string& text, double stretch);

} // namespace content
