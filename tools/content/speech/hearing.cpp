/*
 * Measures the loudness, highest peak, worst click and worst tick of each speech clip in a folder,
 * and prints the clips that go beyond the limits set at the top. TellFaultsHeardIn decodes the
 * files and hands their samples to Hear, which gets the loudness from HeardLoudness, has HearTicks
 * fill in the tick, and finds the click itself. Judging waits until all clips are measured,
 * because loudness is held against the folder's median.
 */
#include "tools/content/speech/hearing.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <stdexcept>
#include <utility>
#include <vector>

#include <fmt/core.h>

#include "tools/content/frame/disk.h"
#include "tools/content/speech/recording.h"

namespace content {

namespace {

constexpr double kLoudnessLeeway = 1.5; ///< Decibels to either side of the middle clip.
constexpr double kClippedPeak = 0.99;
constexpr double kHighestClick = 2;    ///< Against the voice before and after it.
constexpr double kClickFromPeak = 0.6; ///< Of the whole clip. A burst that stays below this belongs to its consonant.
constexpr double kSilence = 0.02, kSilentSeconds = 0.005;
constexpr double kHighestTick = 0.17; ///< The burst of a "b" stays below this.

struct HeardClip
{
    std::string file;
    // Loudness is in decibels, peak and tick are sample heights, click is a ratio, and the places
    // are seconds from the clip's start. A click or tick of 0 means none was found.
    double loudness, peak, click = 0, clickAt = 0, tick = 0, tickAt = 0;
};

/// A filter of second order, by ITU-R BS.1770.
struct EarFilter
{
    double b0, b1, b2, a1, a2, z1 = 0, z2 = 0;

    // z1 and z2 carry over between samples, so each clip needs fresh filters and its samples in
    // order. z1 is set first because it takes the old z2.
    double operator()(double in)
    {
        const double out = b0 * in + z1;
        z1 = b1 * in - a1 * out + z2;
        z2 = b2 * in - a2 * out;
        return out;
    }

    // The coefficients hold for kSpeechRate alone; sound of another rate would be weighed wrongly.
    static EarFilter Shelf()
    {
        const double k = std::tan(std::numbers::pi * 1681.974 / kSpeechRate), q = 0.7071752, high = 1.584865,
                     band = 1.258721, scale = 1 + k / q + k * k;
        return {(high + band * k / q + k * k) / scale, 2 * (k * k - high) / scale,
                (high - band * k / q + k * k) / scale, 2 * (k * k - 1) / scale, (1 - k / q + k * k) / scale};
    }

    static EarFilter HighPass()
    {
        const double k = std::tan(std::numbers::pi * 38.13547 / kSpeechRate), q = 0.5003270, scale = 1 + k / q + k * k;
        return {1, -2, 1, 2 * (k * k - 1) / scale, (1 - k / q + k * k) / scale};
    }
};

/// In decibels, over the tenths of a second in which somebody speaks.
double HeardLoudness(const std::vector<float>& samples)
{
    EarFilter shelf = EarFilter::Shelf(), highPass = EarFilter::HighPass();
    // Running sums: entry n holds the energy of the first n samples, so any window costs one
    // subtraction.
    std::vector<double> energy{0};
    for (const float sample : samples)
        energy.push_back(energy.back() + std::pow(highPass(shelf(sample)), 2));
    const size_t window = std::min<size_t>(kSpeechRate / 10, samples.size());
    std::vector<double> windows;
    for (size_t start = 0; start + window <= samples.size(); start += window / 4)
        windows.push_back((energy[start + window] - energy[start]) / window);
    // Erases the quieter windows for good, so a second call works on what the first one left.
    const auto meanAbove = [&](double least) {
        std::erase_if(windows, [&](double each) { return each < least; });
        return std::accumulate(windows.begin(), windows.end(), 0.) / windows.size();
    };
    // First near silence goes, then what lies 10 dB below the mean of the rest. Of 0.01, 0.01,
    // 0.0002 and 1e-9 the last goes first; the mean is then about 0.0067, so 0.0002 goes too, and
    // 0.01 gives -20 dB.
    return 10 * std::log10(meanAbove(meanAbove(1e-7) / 10));
}

/// A tick is a wave that begins in its middle: from silence it jumps to some height within two samples.
void HearTicks(const std::vector<float>& samples, HeardClip& clip)
{
    constexpr int kSilent = kSilentSeconds * kSpeechRate;
    // Starting loudAt at -kSilent makes the time before the clip count as silence, so a tick on
    // the first sample is found.
    for (int i = 0, loudAt = -kSilent; i < std::ssize(samples); ++i) {
        if (std::abs(samples[i]) < kSilence)
            continue;
        const double next = i + 1 < std::ssize(samples) ? std::abs(samples[i + 1]) : 0;
        const double height = std::max<double>(std::abs(samples[i]), next);
        // The exchange stands first so that each loud sample moves loudAt, whether or not it is a
        // tick.
        if (i - std::exchange(loudAt, i) >= kSilent && height > clip.tick)
            clip.tick = height, clip.tickAt = i / double(kSpeechRate);
    }
}

HeardClip Hear(const std::string& file, const std::vector<float>& samples)
{
    // The peaks of 10 ms, every 5 ms.
    constexpr int kStep = kSpeechRate / 200, kNear = 3, kFar = 6;
    std::vector<double> peaks;
    for (size_t start = 0; start + 2 * kStep <= samples.size(); start += kStep) {
        double peak = 0;
        for (int i = 0; i < 2 * kStep; ++i)
            peak = std::max<double>(peak, std::abs(samples[start + i]));
        peaks.push_back(peak);
    }
    HeardClip clip{file, HeardLoudness(samples), std::ranges::max(peaks)};
    HearTicks(samples, clip);
    for (int i = kFar; i + kFar < std::ssize(peaks); ++i) {
        // The louder side counts, so the start or end of a vowel is no click. The three nearest
        // windows on each side, the peak's own included, are left out, as a click may spill into
        // them. In a clip with peak 0.8, a 0.6 between 0.2 and 0.25 passes 0.48 and gives 2.4, a
        // fault.
        const double around = std::max(*std::max_element(&peaks[i - kFar], &peaks[i - kNear + 1]),
                                       *std::max_element(&peaks[i + kNear], &peaks[i + kFar + 1]));
        // What stands alone in silence is a very short word.
        if (peaks[i] > kClickFromPeak * clip.peak && around > 0.05 && peaks[i] / around > clip.click)
            clip.click = peaks[i] / around, clip.clickAt = i * kStep / double(kSpeechRate);
    }
    return clip;
}

} // namespace

bool TellFaultsHeardIn(const std::string& folder)
{
    std::vector<HeardClip> clips;
    for (const auto& entry : fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink))
        if (entry.path().extension() == ".ogg")
            if (const DecodedSound sound = DecodeOgg(entry.path()); sound.rate == kSpeechRate) // Effects have another.
                clips.push_back(Hear(entry.path().lexically_relative(folder), sound.samples));
    if (clips.empty())
        throw std::runtime_error(folder + " holds no speech. Make the content first.");

    // The order serves both the median and the lowest and highest loudness printed last.
    std::ranges::sort(clips, {}, &HeardClip::loudness);
    const double middle = clips[clips.size() / 2].loudness;
    int faults = 0;
    for (const HeardClip& clip : clips) {
        std::string fault;
        if (std::abs(clip.loudness - middle) > kLoudnessLeeway)
            fault += fmt::format(", {:+.1f} dB from the others", clip.loudness - middle);
        if (clip.peak > kClippedPeak)
            fault += ", clipped";
        if (clip.click > kHighestClick)
            fault += fmt::format(", a click {:.1f} times as loud as the voice at {:.2f} s", clip.click, clip.clickAt);
        if (clip.tick > kHighestTick)
            fault += fmt::format(", a tick at {:.2f} s", clip.tickAt);
        // Each fault begins with a comma and a space, so the first two characters are dropped.
        if (!fault.empty())
            fmt::print("{}: {}\n", clip.file, fault.substr(2)), ++faults;
    }
    fmt::print("{} clips, {} with a fault. Loudness {:.1f} to {:.1f} dB, highest peak {:.2f}.\n", clips.size(), faults,
               clips.front().loudness, clips.back().loudness, std::ranges::max(clips, {}, &HeardClip::peak).peak);
    return faults == 0;
}

} // namespace content
