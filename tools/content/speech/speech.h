#pragma once

#include <optional>

#include "tools/content/sound/wave.h"
#include "tools/content/speech/sentence.h"
#include "tools/content/speech/speakers.h"

namespace content {

/// With `seconds` the pace is fitted and the wave is exactly that long; without, the pace is calm.
Wave Speak(const Sentence& sentence, const Speaker& speaker, std::optional<double> seconds = {});

struct SpeakingTime
{
    double calm, least; ///< Seconds.
};

SpeakingTime SpeakingTimeOf(const Sentence& sentence);

} // namespace content
