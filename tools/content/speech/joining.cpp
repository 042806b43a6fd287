#include "tools/content/speech/joining.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "tools/content/speech/recording.h"
#include "tools/content/speech/syllabary.h"

namespace content {

namespace {

constexpr double kBeatsByTone[] = {0, 1, 1.05, 0.98, 0.95, 0.68}; ///< From kHigh to kLight.
constexpr double kPassingStretch = 0.84, kTellingStretch = 1.16;
constexpr double kLastSyllableStretch = 1.25, kBeforeLightEndStretch = 1.1;
constexpr double kNoConsonantStretch = 0.94, kLongConsonantStretch = 1.05;
constexpr double kShutMouthBeats = 0.13;
constexpr double kLongestConsonantShare = 0.36, kConsonantGain = 1.4;
constexpr double kLoudestConsonant = 0.2; ///< Against the voice's energy: a louder one clicks.
constexpr double kHighestPulse = 2.3;     ///< Against the mean level.
constexpr int kConsonantGrain = 55;       ///< Samples to either side.
constexpr double kFadeInSeconds = 0.02, kFadeOutSeconds = 0.025, kLastFadeOutSeconds = 0.06;

// Pitch is counted in the five levels by which tones are described.
constexpr double kMiddleLevel = 3, kSemitonesALevel = 2.4;
constexpr double kSentenceStartsHigherBy = 0.35, kSinkingASyllable = 0.09, kDeepestSinking = 0.8;
/// The share of a syllable in which the pitch glides over from the one before, if the voice never stops between them.
constexpr double kGlideShare = 0.3;

/// Levels at even steps through the voiced part.
using Contour = std::array<double, 4>;

/// `ending` is that of a clause for its last syllable, and kRunsOn for the others.
Contour ContourOf(Tone tone, Tone toneBefore, Ending ending)
{
    const bool falls = ending == kCloses || ending == kAsks;
    switch (tone) {
    case kHigh: return {4.7, 4.8, 4.8, 4.8};
    case kRising: return {2.8, 2.6, 3.5, 4.8};
    case kLow: return ending != kRunsOn ? Contour{2.3, 1.1, 1.1, 2.9} : Contour{2.4, 1.5, 1.1, 1.1};
    case kFalling: return falls ? Contour{5.2, 4.7, 3, 1.2} : Contour{5.2, 4.9, 3.6, 2.2};
    case kLight: break;
    }
    if (ending == kAsks)
        return {3, 3.2, 3.8, 4.5};
    if (ending == kPauses)
        return {3.3, 3.1, 2.9, 2.8};
    if (toneBefore == kLow)
        return {2.4, 3.1, 3.5, 3.5};
    return toneBefore == kFalling ? Contour{2.2, 1.8, 1.5, 1.3} : Contour{3.8, 3.1, 2.5, 2.1};
}

double LevelOn(const Contour& contour, double share)
{
    const double place = share * (contour.size() - 1);
    const size_t before = place;
    return std::lerp(contour[before], contour[before + 1], place - before);
}

double LoudnessOf(Tone tone)
{
    return tone == kLight ? 0.11 : tone == kLow ? 0.13 : 0.16;
}

double BeatsOfSyllable(const Clause& clause, size_t i)
{
    const Syllable& syllable = clause.syllables[i];
    double beats = kBeatsByTone[syllable.tone];
    if (syllable.weight != kOrdinary)
        beats *= syllable.weight == kPassing ? kPassingStretch : kTellingStretch;
    if (syllable.pinyin.find_first_of("aeowy") == 0)
        beats *= kNoConsonantStretch;
    else if (syllable.pinyin.find_first_of("fhsxcqptk") == 0)
        beats *= kLongConsonantStretch;
    const size_t following = clause.syllables.size() - 1 - i;
    if (clause.ending != kRunsOn && following == 0)
        beats *= kLastSyllableStretch;
    else if (clause.ending != kRunsOn && following == 1 && clause.syllables.back().tone == kLight)
        beats *= kBeforeLightEndStretch;
    return beats;
}

/// 1 at 0, falling smoothly to 0 at -1 and 1.
double Hann(double away)
{
    return 0.5 + 0.5 * std::cos(std::numbers::pi * away);
}

double GrainEnergy(const Recording& recording, int at, int reach)
{
    double sum = 1e-12;
    for (int i = -reach; i < reach; ++i)
        sum += std::pow(recording.At(at + i) * Hann(double(i) / reach), 2);
    return sum / reach;
}

double GrainPeak(const Recording& recording, int at, int reach)
{
    double peak = 1e-6;
    for (int i = -reach; i < reach; ++i)
        peak = std::max(peak, std::abs(recording.At(at + i) * Hann(double(i) / reach)));
    return peak;
}

double LoudestEnergy(const Recording& recording)
{
    const size_t middle = recording.pulses.size() / 2;
    const int period = recording.pulses[middle] - recording.pulses[middle - 1];
    double loudest = 0;
    for (const int pulse : recording.pulses)
        loudest = std::max(loudest, GrainEnergy(recording, pulse, period));
    return loudest;
}

/// Lays short grains of the recordings over each other. In the voiced parts there is one for each period of the wanted
/// pitch, so that the pitch changes and the vowel stays. All times are in samples.
class Joiner
{
public:
    Joiner(const Clause& clause, const Speaker& speaker, double secondsABeat)
        : mClause(clause), mSyllables(clause.syllables), mSpeaker(speaker), mBeat(secondsABeat * kSpeechRate),
          mOut((BeatsOfSyllables(clause) * secondsABeat + kFadeOutSeconds) * kSpeechRate)
    {
    }

    std::vector<float> Join()
    {
        for (double start = 0; mIndex < mSyllables.size(); ++mIndex) {
            const double end = start + BeatsOfSyllable(mClause, mIndex) * mBeat;
            AddSyllable(start, end);
            start = end;
        }
        return std::move(mOut);
    }

private:
    void AddSyllable(double start, double end)
    {
        const Syllable& syllable = mSyllables[mIndex];
        mRecording = RecordingOf(syllable, mSpeaker);
        mLoudest = LoudestEnergy(mRecording);
        const double gain = LoudnessOf(syllable.tone) / std::sqrt(mLoudest);

        const int recorded = mRecording.pulses[0] - mRecording.start;
        const double consonant = std::min(recorded * mSpeaker.throat, kLongestConsonantShare * (end - start));
        if (mIndex > 0 && StartsWithBurst(syllable))
            start += kShutMouthBeats * mBeat;
        // Any nearer, a grain would hold the first pulse of the voice, which AddVoice lays down too.
        for (int at = 0; at < consonant - kConsonantGrain; at += kConsonantGrain) {
            const int from = mRecording.start + at * recorded / consonant;
            const double energy = GrainEnergy(mRecording, from, kConsonantGrain);
            AddGrain(start + at, from, kConsonantGrain,
                     gain * std::min(kConsonantGain, std::sqrt(kLoudestConsonant * mLoudest / energy)));
        }
        AddVoice(start + consonant, end, gain, mIndex == 0 && consonant == 0);
    }

    void AddVoice(double start, double end, double gain, bool fadesIn)
    {
        const bool isLast = mIndex + 1 == mSyllables.size(), isEnd = isLast && mClause.ending != kRunsOn;
        const bool runsIn = mIndex > 0 && StartsVoiced(mSyllables[mIndex]);
        const bool runsOn = !isLast && StartsVoiced(mSyllables[mIndex + 1]);
        const Contour contour = ContourOf(mSyllables[mIndex].tone, mIndex > 0 ? mSyllables[mIndex - 1].tone : kHigh,
                                          isLast ? mClause.ending : kRunsOn);
        const double sunken = mClause.ending == kAsks ? 0 : std::min(kDeepestSinking, mIndex * kSinkingASyllable);
        const double raised = (mClause.opens ? kSentenceStartsHigherBy : 0) - sunken;
        const double fadeOut = (isLast ? kLastFadeOutSeconds : kFadeOutSeconds) * kSpeechRate;
        const double levelBefore = mLevel;

        for (mPulse = runsIn ? mPulse : start; mPulse < end;) {
            const double share = std::clamp((mPulse - start) / (end - start), 0., 0.999);
            mLevel = LevelOn(contour, share) + raised;
            if (runsIn && share < kGlideShare)
                mLevel = std::lerp(mLevel, levelBefore, Hann(share / kGlideShare));
            const double period =
                kSpeechRate / (mSpeaker.hertz * std::exp2((mLevel - kMiddleLevel) * kSemitonesALevel / 12));

            double fade = runsOn ? 1 : std::min(1., (end - mPulse) / fadeOut);
            // The first period stays silent: its middle lies on the clause's start, where it would click.
            if (fadesIn)
                fade *= std::min(1., (mPulse - start) / (kFadeInSeconds * kSpeechRate));
            AddPeriod(share, period, gain * fade, isEnd && share > 0.5);
            mPulse += period;
        }
    }

    void AddPeriod(double share, double period, double gain, bool diesAway)
    {
        const std::vector<int>& pulses = mRecording.pulses;
        const int wanted = std::lerp(pulses.front(), pulses.back(), share);
        const auto pulse = std::lower_bound(pulses.begin() + 1, pulses.end() - 1, wanted);
        const int recordedPeriod = pulse[0] - pulse[-1], reach = std::min<int>(recordedPeriod, period * 1.15);
        const double energy = GrainEnergy(mRecording, *pulse, recordedPeriod);
        // A syllable that was spoken alone has fainter ends than one in a sentence.
        const double lift = std::pow(mLoudest / energy, diesAway ? 0.05 : 0.3);
        const double sameAtAnyPitch = std::sqrt(energy / (GrainEnergy(mRecording, *pulse, reach) * reach / period));
        const double highest =
            kHighestPulse * LoudnessOf(mSyllables[mIndex].tone) / GrainPeak(mRecording, *pulse, reach);
        AddGrain(std::lround(mPulse), *pulse, reach, std::min(gain * lift * sameAtAnyPitch, highest));
    }

    void AddGrain(int to, int from, int reach, double gain)
    {
        for (int i = std::max(-reach, -to); i < reach && to + i < std::ssize(mOut); ++i)
            mOut[to + i] += gain * mRecording.At(from + i) * Hann(double(i) / reach);
    }

    const Clause& mClause;
    const std::vector<Syllable>& mSyllables;
    const Speaker& mSpeaker;
    const double mBeat;
    std::vector<float> mOut;

    size_t mIndex = 0; ///< Of the syllable at hand.
    Recording mRecording;
    double mLoudest = 0;
    double mPulse = 0; ///< Where the next period of the voice begins.
    double mLevel = kMiddleLevel;
};

} // namespace

double BeatsOfSyllables(const Clause& clause)
{
    double beats = 0;
    for (size_t i = 0; i < clause.syllables.size(); ++i)
        beats += BeatsOfSyllable(clause, i);
    return beats;
}

Wave JoinSyllables(const Clause& clause, const Speaker& speaker, double secondsABeat)
{
    return {kSpeechRate, {Joiner(clause, speaker, secondsABeat).Join()}};
}

} // namespace content
