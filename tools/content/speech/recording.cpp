/*
 * Chooses a recording of a syllable and marks where it starts and where the periods of its voice
 * lie. RecordingOf decodes the candidates in turn, removes the hum and resamples them for the
 * speaker's throat, which moves pitch and resonances together. PulseFinder then marks the periods,
 * and RoughnessOf, which needs those marks, decides whether to look further. Levels are compared
 * as shares of the loudest place in the same recording, so its overall volume doesn't matter.
 */
#include "tools/content/speech/recording.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include <fmt/core.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include "tools/content/speech/syllabary.h"

namespace content {

namespace {

using std::numbers::pi;

constexpr double kHumHertz = 90;
constexpr double kLowestHertz = 75, kHighestHertz = 220; ///< Of the man who was recorded.
constexpr int kLevelReach = 110;                         ///< 5 ms to either side.
// Also keeps RoughnessOf from dividing by zero, which needs at least three pulses.
constexpr size_t kFewestPulses = 6;
constexpr double kSmoothDecibels = 1.4; ///< Roughness up to which a recording is taken without a look at the others.

// Shares of the loudest level.
constexpr double kTailLevel = 0.15, kVowelOnsetLevel = 0.15, kVoicedOnsetLevel = 0.09, kConsonantLevel = 0.05;
/// Two periods that are less alike than this are the hiss of a consonant.
constexpr double kVoicedLikeness = 0.45;

// Follows the slow part of the sound with a running average and subtracts it. At 44100 Hz the
// average moves by about 0.013 of the difference at each sample. The second pass makes the cut
// steeper, and beginning at the first sample avoids a jump there.
void RemoveHum(DecodedSound& sound)
{
    for (int pass = 0; pass < 2 && !sound.samples.empty(); ++pass) {
        double hum = sound.samples[0];
        for (float& sample : sound.samples) {
            hum += (sample - hum) * 2 * pi * kHumHertz / sound.rate;
            sample -= hum;
        }
    }
}

/// Keeps one sample in `step`, through a windowed sinc filter.
std::vector<float> Thinned(const std::vector<float>& in, double step)
{
    // The filter reaches eight output samples to either side. Cutting at 0.92 of the new band
    // leaves room for its slope, so that less of what lies above folds back as false tones.
    constexpr double kLobes = 8, kKeptBand = 0.92;
    std::vector<float> out(in.size() / step);
    for (size_t i = 0; i < out.size(); ++i) {
        const double middle = i * step, end = std::min<double>(in.size(), middle + kLobes * step);
        for (int j = std::max(0., middle - kLobes * step + 1); j < end; ++j) {
            // The tiny offset avoids 0 / 0 where `j` falls exactly on the middle.
            const double away = (j - middle) / step, angle = kKeptBand * pi * away + 1e-9;
            // The cosine window fades the filter to nothing at its ends, and dividing by `step`
            // keeps the volume the same for any step.
            out[i] += in[j] * std::sin(angle) / angle * (0.5 + 0.5 * std::cos(pi * away / kLobes)) / step;
        }
    }
    return out;
}

/// Without its high frequencies, which leaves the voice and takes the hiss.
Recording Dulled(Recording recording)
{
    // Each sample moves a running value a quarter of the way towards it. The recording came in by
    // value, so the caller's stays as it was.
    for (int pass = 0; pass < 2; ++pass) {
        double low = 0;
        for (float& sample : recording.samples)
            sample = low += (sample - low) * 0.25;
    }
    return recording;
}

// Root of the summed energy in a window of 220 samples. It is no mean, so it only compares with
// other levels from this function. `weightOfHiss` adds the differences between neighbouring
// samples, which are large in high sounds, so that a quiet consonant counts too.
double LevelAt(const Recording& sound, int at, double weightOfHiss = 0)
{
    double sum = 0;
    for (int i = at - kLevelReach; i < at + kLevelReach; ++i)
        sum += std::pow(sound.At(i), 2) + weightOfHiss * std::pow(sound.At(i) - sound.At(i - 1), 2);
    return std::sqrt(sum);
}

/// 1 where the sound around `a` has the shape of that around `b`.
double Likeness(const Recording& sound, int a, int b, int reach)
{
    // The small start values make silence compare as 0 instead of dividing by zero.
    double ab = 0, aa = 1e-9, bb = 1e-9;
    for (int i = -reach; i < reach; ++i) {
        const float x = sound.At(a + i), y = sound.At(b + i);
        ab += x * y;
        aa += x * x;
        bb += y * y;
    }
    return ab / std::sqrt(aa * bb);
}

/// Finds the periods of the voice, outwards from where it is loudest.
class PulseFinder
{
public:
    // Thinning raised the pitch by `throat`, so the limits for the period shrink with it: at 1.16
    // they are 86 and 253 samples. The sound is kept by reference and has to outlive the finder.
    PulseFinder(const Recording& sound, double throat)
        : mSound(sound), mDull(Dulled(sound)), mShortest(kSpeechRate / throat / kHighestHertz),
          mLongest(kSpeechRate / throat / kLowestHertz)
    {
        for (int at = 0; at < std::ssize(mDull.samples); at += kLevelReach)
            if (LevelAt(mDull, at) > LevelAt(mDull, mLoudestAt))
                mLoudestAt = at;
    }

    double TopLevel() const { return LevelAt(mDull, mLoudestAt); }

    // Measures the period at the loudest place, moves to the strongest sample within half a period
    // of it, and follows the voice both ways from there. A syllable with an unvoiced start has
    // stricter limits backwards, so that the search stops at the consonant.
    std::vector<int> Pulses(bool startsVoiced) const
    {
        const int period = BestPeriod(mLoudestAt, -1, mShortest, mLongest, mLongest).length;
        int peak = mLoudestAt;
        for (int i = mLoudestAt - period / 2; i <= mLoudestAt + period / 2; ++i)
            if (std::abs(mSound.At(i)) > std::abs(mSound.At(peak)))
                peak = i;

        std::vector<int> pulses{peak};
        Follow(pulses, period, -1, startsVoiced ? kVoicedOnsetLevel : kVowelOnsetLevel,
               startsVoiced ? kAnyLikeness : kVoicedLikeness);
        Follow(pulses, period, 1, kTailLevel, kAnyLikeness);
        // Follow sets out from the first element in both directions, so sorting has to wait for
        // the second call.
        std::ranges::sort(pulses);
        return pulses;
    }

private:
    // Below any value that BestPeriod can compute, so it serves as the first value to beat and as
    // a limit that stops nothing.
    static constexpr double kAnyLikeness = -2;

    struct Period
    {
        int length;
        double likeness;
    };

    Period BestPeriod(int at, int way, int shortest, int longest, int reach) const
    {
        Period best{shortest, kAnyLikeness};
        for (int length = shortest; length <= longest; ++length) {
            // The bias keeps it from taking two periods for one.
            const double likeness = Likeness(mDull, at, at + way * length, reach) - 0.15 * length / mLongest;
            if (likeness >= best.likeness)
                best = {length, likeness};
        }
        return best;
    }

    /// From the first of the pulses, backwards (-1) or forwards (1), for as long as the voice lasts.
    void Follow(std::vector<int>& pulses, int length, int way, double leastLevel, double leastLikeness) const
    {
        for (int at = pulses[0];;) {
            // The next period may be 12% shorter or 14% longer than the last: after 120 samples,
            // 105 to 136. This follows a gliding pitch without leaping to a multiple of it.
            const Period next = BestPeriod(at, way, std::max<int>(mShortest, length * 0.88),
                                           std::min<int>(mLongest, length * 1.14), length * 0.6);
            length = next.length;
            at += way * length;
            // The place that fails is not added, so the pulses end at the last one that met the
            // limits.
            if (at < 0 || at >= std::ssize(mDull.samples) || LevelAt(mDull, at) < leastLevel * TopLevel() ||
                next.likeness < leastLikeness)
                return;
            pulses.push_back(at);
        }
    }

    const Recording& mSound;
    const Recording mDull;
    const int mShortest, mLongest; ///< Periods, in samples.
    int mLoudestAt = 0;
};

/// How much the level jumps from one period to the next, on average. A voice that creaks, as low tones do, jumps a lot.
double RoughnessOf(const Recording& recording)
{
    const std::vector<int>& pulses = recording.pulses;
    double jumps = 0, before = 0;
    for (size_t i = 1; i < pulses.size(); ++i) {
        double energy = 1e-12;
        for (int at = pulses[i - 1]; at < pulses[i]; ++at)
            energy += std::pow(recording.At(at), 2);
        // Energy per sample, so that periods of different lengths can be compared.
        const double decibels = 10 * std::log10(energy / (pulses[i] - pulses[i - 1]));
        jumps += i > 1 ? std::abs(decibels - before) : 0;
        before = decibels;
    }
    // The first period has none before it: six pulses make five periods and four jumps.
    return jumps / (pulses.size() - 2);
}

} // namespace

DecodedSound DecodeOgg(const std::string& path)
{
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0)
        throw std::runtime_error(fmt::format("{} cannot be read. Make it again, or install gcin-voice again.", path));
    DecodedSound decoded{{}, double(ov_info(&file, -1)->rate)};
    float** block;
    // Stops at the end of the stream, which gives 0, and at an error, which is negative. The
    // decoder owns `block`, so its samples are copied before the next call.
    for (long count; (count = ov_read_float(&file, &block, 4096, nullptr)) > 0;)
        decoded.samples.insert(decoded.samples.end(), block[0], block[0] + count);
    ov_clear(&file);
    return decoded;
}

// Tries the files in the order of RecordingFilesOf, the syllable's own tone first, and takes the
// first that is smooth enough. If none is, the least rough one wins, and the earlier on a tie.
Recording RecordingOf(const Syllable& syllable, const Speaker& speaker)
{
    Recording smoothest;
    double least = 0;
    for (const std::string& file : RecordingFilesOf(syllable)) {
        DecodedSound decoded = DecodeOgg(file);
        RemoveHum(decoded);
        // Dividing by the speech rate brings the file to 22050 Hz, and `throat` thins it further.
        // A 44100 Hz file for a throat of 1.16 keeps one sample in 2.32.
        Recording recording{Thinned(decoded.samples, decoded.rate / kSpeechRate * speaker.throat)};

        const PulseFinder finder(recording, speaker.throat);
        recording.pulses = finder.Pulses(StartsVoiced(syllable));
        if (recording.pulses.size() < kFewestPulses)
            continue;
        const double roughness = RoughnessOf(recording);
        if (!smoothest.pulses.empty() && roughness >= least)
            continue;
        const int voiceStart = recording.pulses[0];
        int start = StartsVoiced(syllable) ? voiceStart : 0;
        // Skips the silence before an unvoiced consonant in steps of 27 samples, until the level
        // with hiss reaches 5% of the loudest.
        while (start < voiceStart && LevelAt(recording, start, 8) < kConsonantLevel * finder.TopLevel())
            start += kLevelReach / 4;
        // The last step can overshoot the first pulse, and the start must not lie behind the
        // voice.
        recording.start = std::min(start, voiceStart);
        // The finder refers to `recording`, so moving it away has to come after the finder's last
        // use.
        smoothest = std::move(recording);
        least = roughness;
        if (roughness < kSmoothDecibels)
            break;
    }
    if (smoothest.pulses.empty())
        throw std::runtime_error(
            fmt::format("no recording of \"{}\" can be used. Take another word.", syllable.pinyin));
    return smoothest;
}

} // namespace content
