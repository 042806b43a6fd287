/*
 * Speaks a sentence by giving its clauses a length in beats and then choosing how long a beat
 * lasts. The same count of beats serves the estimate in SpeakingTimeOf and the placing in Speak,
 * so the two agree.
 */
#include "tools/content/speech/speech.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <fmt/core.h>

#include "tools/content/speech/english.h"
#include "tools/content/speech/joining.h"
#include "tools/content/speech/loudness.h"
#include "tools/content/speech/recording.h"

namespace content {

namespace {

// Seconds a beat.
constexpr double kSlowestBeat = 0.32, kCalmBeat = 0.24, kFastestBeat = 0.17;
/// A word among other clips fills the time it is given, lest it stand alone.
constexpr double kSlowestBeatRunningOn = 0.45;
constexpr double kCalmEnglishStretch = 1.02;
constexpr double kMarginSeconds = 0.03; ///< Of silence at either end.
constexpr double kBreathSeconds = 0.2;  ///< Added to a sentence that has no stated length.

double BeatsOfClause(const Clause& clause)
{
    // English has no beats of its own, so it is spoken once at the calm pace and measured: 0.6 s
    // are 2.5 beats.
    const double spoken = clause.english.empty()
                              ? BeatsOfSyllables(clause)
                              : SpeakEnglish(clause.english, kCalmEnglishStretch).wave.Seconds() / kCalmBeat;
    return spoken + clause.pause;
}

double BeatsOfSentence(const Sentence& sentence)
{
    double beats = 0;
    for (const Clause& clause : sentence)
        beats += BeatsOfClause(clause);
    return beats;
}

bool RunsOn(const Sentence& sentence)
{
    return sentence.back().ending == kRunsOn;
}

// 7.5 beats that close take 2 s when calm and 1.34 s at least. Rounding up to hundredths keeps the
// stated minimum from being too short to accept.
SpeakingTime TimeOfBeats(double beats, bool runsOn)
{
    return {beats * kCalmBeat + (runsOn ? 2 * kMarginSeconds : kBreathSeconds),
            std::ceil((beats * kFastestBeat + 2 * kMarginSeconds) * 100) / 100};
}

} // namespace

Wave Speak(const Sentence& sentence, const Speaker& speaker, std::optional<double> seconds)
{
    const double beats = BeatsOfSentence(sentence);
    const SpeakingTime time = TimeOfBeats(beats, RunsOn(sentence));
    if (seconds && *seconds < time.least)
        throw std::runtime_error(fmt::format(
            "this sentence takes at least {} s and cannot be hurried into {} s. Shorten it.", time.least, *seconds));
    const double slowest = RunsOn(sentence) ? kSlowestBeatRunningOn : kSlowestBeat;
    // 7.5 beats in 2 s get about 0.26 s each. In 3 s they would get 0.39 s, so a closing sentence
    // stops at 0.32 and leaves the rest of the wave silent.
    const double beat = seconds ? std::min(slowest, (*seconds - 2 * kMarginSeconds) / beats) : kCalmBeat;

    Wave wave{kSpeechRate, {{}}};
    wave.SetSeconds(seconds.value_or(time.calm));
    double now = kMarginSeconds;
    for (const Clause& clause : sentence) {
        if (!clause.IsSilent()) {
            // English is stretched along with the beat, so that it fits the beats counted at the
            // calm pace.
            Wave spoken = clause.english.empty()
                              ? JoinSyllables(clause, speaker, beat)
                              : SpeakEnglish(clause.english, kCalmEnglishStretch * beat / kCalmBeat).wave;
            SetSpeechLoudness(spoken);
            wave.Add(spoken, now);
        }
        // Moves on by the planned length, not by that of the wave just added, so the clauses keep
        // to the time that was computed. A silent clause only moves the time.
        now += BeatsOfClause(clause) * beat;
    }
    return wave;
}

SpeakingTime SpeakingTimeOf(const Sentence& sentence)
{
    return TimeOfBeats(BeatsOfSentence(sentence), RunsOn(sentence));
}

} // namespace content
