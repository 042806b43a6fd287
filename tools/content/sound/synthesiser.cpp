/*
 * Renders a score as a stereo wave by adding up sines and filtered noise for each note. The steps
 * in Synthesise build on each other: notes are mixed into a wave long enough for all to ring out,
 * each ear gets its echoes, and a loop then folds what hangs over its end back to the start.
 * Loudness is set after that, because folding changes it, and a sound that doesn't loop is cut and
 * faded last.
 */
#include "tools/content/sound/synthesiser.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <utility>

namespace content {

namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr float kSampleSeconds = 1.f / kSynthesiserRate;
constexpr float kMiddleC = 261.63f;
constexpr float kHighestPartial = 9000; ///< In hertz. What lies above only stings.
// After seven fade times a level is down to e^-7, about 0.0009.
constexpr float kFadesToSilence = 7;
constexpr float kBendSeconds = 0.015f;
constexpr float kVibratoHertz = 5.5f;
constexpr float kAirBandWidth = 0.5f;
constexpr float kInaudible = 0.002f;
constexpr double kLastFadeSeconds = 0.05;

// The room: echoes that feed back, then steps that blur them. Lengths in samples.
constexpr int kEchoLengths[] = {1117, 1277, 1423, 1559, 1693, 1871};
constexpr int kBlurLengths[] = {557, 341, 127};
constexpr int kRightEarLater = 31;
constexpr float kEchoFeedback = 0.82f, kEchoDamping = 0.45f, kEchoLevel = 0.14f;
// The longest echo takes 1871 samples a round, so it goes round some 35 times in this time and
// sinks to 0.82^35, about a thousandth.
constexpr double kRoomSeconds = 1.5;

float HertzOf(float pitch)
{
    return kMiddleC * std::exp2((pitch - 60) / 12);
}

/// High notes die sooner, as on a real instrument.
float FadeOf(const Partial& partial, const Note& note)
{
    // Middle C keeps the stated fade. An octave higher, 1.1 s become 1.1 * 0.5^0.35 = 0.86 s.
    return partial.fade * std::pow(kMiddleC / HertzOf(note.pitch), 0.35f);
}

// Without a release the note's own length doesn't matter: a bell at middle C rings for 7 * 1.1 =
// 7.7 s. The first partial stands for all the others, so an instrument must list its slowest
// fading one first.
double RingingSeconds(const Note& note)
{
    const Instrument& instrument = *note.instrument;
    if (instrument.release > 0)
        return note.seconds + instrument.release;
    return kFadesToSilence * std::max(FadeOf(instrument.partials[0], note), FadeOf(instrument.air, note));
}

float EnvelopeAt(const Note& note, float time)
{
    const Instrument& instrument = *note.instrument;
    const auto smooth = [](float x) { return x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x); };
    // The rise ends at 45 % of the note, just where the fall begins, so the top is reached once
    // and the note ends in silence.
    if (instrument.swells)
        return smooth(time / (note.seconds * 0.45f)) * smooth((note.seconds - time) / (note.seconds * 0.55f));
    return smooth(time / instrument.attack) *
           (instrument.release > 0 ? smooth(1 - (time - note.seconds) / instrument.release) : 1);
}

/// The level of a partial, sample by sample.
class Fading
{
public:
    Fading(const Partial& partial, const Note& note)
        : mLevel(partial.level), mKept(partial.fade > 0 ? std::exp(-kSampleSeconds / FadeOf(partial, note)) : 1)
    {
    }
    bool IsHeard() const { return mLevel > 1e-4f; }
    float Next() { return mLevel *= mKept; }

private:
    float mLevel, mKept;
};

/// Noise through a band filter, about as loud wherever the band lies.
class Air
{
public:
    explicit Air(unsigned seed) : mRandom(seed) {}

    float Next(float hertz)
    {
        // The filter would become unstable towards a sixth of the sample rate, 7350 Hz, hence the
        // limit.
        const float step = 2 * std::sin(kTurn / 2 * std::min(hertz, 6000.f) * kSampleSeconds);
        const float noise = 2.f * mRandom() / mRandom.max() - 1;
        mLow += step * mBand;
        mBand += step * (noise - mLow - kAirBandWidth * mBand);
        mSoft += std::min(1.f, 2 * step) * (mBand - mSoft);
        // A higher band is also wider and lets more noise through; dividing by the root of `step`
        // evens that out.
        return mSoft * 0.6f / std::sqrt(step);
    }

private:
    std::minstd_rand mRandom;
    float mLow = 0, mBand = 0, mSoft = 0;
};

void AddNote(Wave& wave, const Note& note)
{
    const Instrument& instrument = *note.instrument;
    const size_t start = note.start * kSynthesiserRate;
    const size_t end = std::min<size_t>(wave.Samples(), start + RingingSeconds(note) * kSynthesiserRate);
    // The angle runs from 0 to a quarter turn, so the squares of both gains add up to 1. In the
    // middle both are 0.71.
    const float left = std::cos((note.pan + 1) * kTurn / 8), right = std::sin((note.pan + 1) * kTurn / 8);

    std::vector<Fading> levels;
    // A partial that lies too high is replaced by a silent one, not left out, because the loop
    // below pairs levels and partials by index.
    for (const Partial& partial : instrument.partials)
        levels.emplace_back(partial.ratio * HertzOf(note.pitch) < kHighestPartial ? partial : Partial{}, note);
    Fading airLevel(instrument.air, note);
    // Seeded by the note's start, the noise is the same on each run.
    Air air(start + 1);

    double turns = 0;
    for (size_t i = start; i < end; ++i) {
        const float time = (i - start) * kSampleSeconds;
        float pitch = std::lerp(note.pitch, note.endPitch, std::min<float>(1, time / note.seconds));
        if (instrument.bend != 0)
            pitch += instrument.bend * std::exp(-time / kBendSeconds);
        if (instrument.vibrato != 0)
            pitch += instrument.vibrato * std::sin(kTurn * kVibratoHertz * time);
        const float hertz = HertzOf(pitch);
        // Adding up turns keeps the sine free of jumps while the pitch moves; hertz times time
        // would not.
        turns += hertz * kSampleSeconds;

        float sample = airLevel.IsHeard() ? airLevel.Next() * air.Next(hertz * instrument.air.ratio) : 0;
        for (size_t p = 0; p < levels.size(); ++p) {
            // The whole turns are dropped after the ratio is applied, as a ratio like 2.76 would
            // turn an earlier cut into a jump, and before the change to float, which is too coarse
            // for long counts.
            const double phase = turns * instrument.partials[p].ratio;
            if (levels[p].IsHeard())
                sample += levels[p].Next() * std::sin(kTurn * float(phase - long(phase)));
        }
        sample *= note.level * EnvelopeAt(note, time);
        wave.channels[0][i] += sample * left;
        wave.channels[1][i] += sample * right;
    }
}

void AddRoom(std::vector<float>& samples, float amount, int later)
{
    std::vector<float> echoes(samples.size());
    for (int length : kEchoLengths) {
        std::vector<float> ring(length + later);
        float damped = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            // This slot was last written one ring length ago, so reading it before writing makes
            // the delay.
            float& held = ring[i % ring.size()];
            echoes[i] += held;
            // Averaging with the last value dulls the echo a little more on each round.
            damped = std::lerp(held, damped, kEchoDamping);
            held = samples[i] + damped * kEchoFeedback;
        }
    }
    for (int length : kBlurLengths) {
        std::vector<float> ring(length + later);
        for (size_t i = 0; i < samples.size(); ++i) {
            float& held = ring[i % ring.size()];
            // Feeding half forward and half back with opposite signs spreads an echo in time but
            // leaves all frequencies equally strong.
            const float fed = echoes[i] + held / 2;
            echoes[i] = std::exchange(held, fed) - fed / 2;
        }
    }
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] += echoes[i] * amount * kEchoLevel;
}

void WrapRound(Wave& wave, double seconds)
{
    const size_t length = std::lround(seconds * wave.rate);
    // In a loop of 88200 samples, sample 90000 is added to sample 1800. A tail longer than the
    // loop goes round several times.
    for (std::vector<float>& channel : wave.channels)
        for (size_t i = length; i < channel.size(); ++i)
            channel[i % length] += channel[i];
    wave.SetSeconds(seconds);
}

void EndSoftly(Wave& wave, double seconds)
{
    wave.SetSeconds(seconds);
    const size_t fading = std::min(kLastFadeSeconds, seconds / 4) * wave.rate;
    for (std::vector<float>& channel : wave.channels)
        for (size_t i = 0; i < fading; ++i)
            channel.rbegin()[i] *= float(i) / fading;
}

double AudibleSeconds(const Wave& wave)
{
    size_t end = wave.Samples();
    // The threshold is absolute, so this makes sense only after SetLoudness. One sample is kept
    // even of silence.
    while (end > 1 && std::abs(wave.channels[0][end - 1]) + std::abs(wave.channels[1][end - 1]) < 2 * kInaudible)
        --end;
    return double(end) / wave.rate;
}

} // namespace

Wave Synthesise(const Score& score)
{
    double seconds = score.seconds.value_or(0);
    for (const Note& note : score.notes)
        seconds = std::max(seconds, note.start + RingingSeconds(note));
    Wave wave{kSynthesiserRate, {{}, {}}};
    wave.SetSeconds(seconds + kRoomSeconds);

    for (const Note& note : score.notes)
        AddNote(wave, note);
    AddRoom(wave.channels[0], score.room, 0);
    AddRoom(wave.channels[1], score.room, kRightEarLater);
    // A loop must come with its length, or value() throws; Recipe::Finish fills it in.
    if (score.loops)
        WrapRound(wave, score.seconds.value());
    wave.SetLoudness(score.loudness);
    if (!score.loops)
        EndSoftly(wave, score.seconds.value_or(AudibleSeconds(wave)));
    return wave;
}

} // namespace content
