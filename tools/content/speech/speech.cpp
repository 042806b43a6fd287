#include "tools/content/speech/speech.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <fmt/core.h>

#include "tools/content/speech/english.h"
#include "tools/content/speech/joining.h"
#include "tools/content/speech/recording.h"

namespace content {

namespace {

// Seconds a beat.
constexpr double kSlowestBeat = 0.32, kCalmBeat = 0.27, kFastestBeat = 0.17;
constexpr double kCalmEnglishStretch = 1.15;
constexpr double kMarginSeconds = 0.03; ///< Of silence at either end.
constexpr double kBreathSeconds = 0.2;  ///< Added to a sentence that has no stated length.
constexpr float kMandarinLoudness = 0.25f;
constexpr float kEnglishLoudness = 0.3f; // That voice is duller, and has to be stronger to sound as loud.

double BeatsOfClause(const Clause& clause)
{
    const double spoken = clause.english.empty()
                              ? BeatsOf(clause.syllables)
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

SpeakingTime TimeOfBeats(double beats)
{
    return {beats * kCalmBeat + kBreathSeconds, std::ceil((beats * kFastestBeat + 2 * kMarginSeconds) * 100) / 100};
}

} // namespace

Wave Speak(const Sentence& sentence, const Speaker& speaker, std::optional<double> seconds)
{
    const double beats = BeatsOfSentence(sentence);
    const SpeakingTime time = TimeOfBeats(beats);
    if (seconds && *seconds < time.least)
        throw std::runtime_error(fmt::format(
            "this sentence takes at least {} s and cannot be hurried into {} s. Shorten it.", time.least, *seconds));
    const double beat = seconds ? std::min(kSlowestBeat, (*seconds - 2 * kMarginSeconds) / beats) : kCalmBeat;

    Wave wave{kSpeechRate, {{}}};
    wave.SetSeconds(seconds.value_or(time.calm));
    double now = kMarginSeconds;
    for (const Clause& clause : sentence) {
        Wave spoken;
        if (clause.english.empty()) {
            spoken = JoinSyllables(clause.syllables, speaker, beat);
            spoken.SetLoudness(kMandarinLoudness);
        } else {
            spoken = SpeakEnglish(clause.english, kCalmEnglishStretch * beat / kCalmBeat).wave;
            spoken.MakeRoomFor(kEnglishLoudness);
            spoken.SetLoudness(kEnglishLoudness);
        }
        wave.Add(spoken, now);
        now += BeatsOfClause(clause) * beat;
    }
    return wave;
}

SpeakingTime SpeakingTimeOf(const Sentence& sentence)
{
    return TimeOfBeats(BeatsOfSentence(sentence));
}

} // namespace content
