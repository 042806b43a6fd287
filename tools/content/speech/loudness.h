#pragma once

#include "tools/content/sound/wave.h"

namespace content {

/// Makes a clause as loud to the ear as every other one, and rounds off the peaks that would forbid it.
void SetSpeechLoudness(Wave& spoken);

} // namespace content
