#pragma once

#include <vector>

#include "tools/content/sound/wave.h"
#include "tools/content/speech/sentence.h"
#include "tools/content/speech/speakers.h"

namespace content {

/// How long a clause takes. An ordinary syllable is one beat.
double BeatsOf(const std::vector<Syllable>& clause);

/// Joins the recordings of the syllables, each stretched to its beats and bent to its tone.
Wave JoinSyllables(const std::vector<Syllable>& clause, const Speaker& speaker, double secondsABeat);

} // namespace content
