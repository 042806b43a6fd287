#pragma once

#include "tools/content/sound/wave.h"
#include "tools/content/speech/sentence.h"
#include "tools/content/speech/speakers.h"

namespace content {

/// How long a clause of Mandarin takes, without the pause after it. An ordinary syllable is about one beat.
double BeatsOfSyllables(const Clause& clause);

/// Joins the recordings of the syllables, each stretched to its beats and bent to its tone.
Wave JoinSyllables(const Clause& clause, const Speaker& speaker, double secondsABeat);

} // namespace content
