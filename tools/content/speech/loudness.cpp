#include "tools/content/speech/loudness.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

namespace content {

namespace {

constexpr double kLoudness = 0.155;        ///< The mean level where it speaks, as the ear weighs it.
constexpr float kHighestPeak = 0.8f;       // Leaves room for the other channels of the mixer.
constexpr double kRoundingSeconds = 0.001; ///< To each side of a peak, over which the sound is turned down for it.
constexpr int kRoundings = 6;              // Each makes the whole a little quieter too.

/// The ear hears what lies above this much better.
constexpr double kShelfHertz = 1500, kShelfGain = 1.58;

std::vector<float> AsTheEarWeighs(const Wave& wave)
{
    std::vector<float> weighed = wave.channels[0];
    const double share = 1 - std::exp(-2 * std::numbers::pi * kShelfHertz / wave.rate);
    double low = 0;
    for (float& sample : weighed) {
        low += (sample - low) * share;
        sample = low + (sample - low) * kShelfGain;
    }
    return weighed;
}

/// The mean level of its tenths of a second, without pauses and faint ends.
double HeardLoudnessOf(const Wave& wave)
{
    const std::vector<float> weighed = AsTheEarWeighs(wave);
    const size_t window = std::min<size_t>(wave.rate / 10, weighed.size());
    std::vector<double> energies;
    for (size_t start = 0; start + window <= weighed.size(); start += window / 4)
        energies.push_back(std::inner_product(&weighed[start], &weighed[start] + window, &weighed[start], 0.) / window);
    const auto meanAbove = [&](double least) {
        std::erase_if(energies, [&](double energy) { return energy < least; });
        return std::accumulate(energies.begin(), energies.end(), 0.) / energies.size();
    };
    return std::sqrt(meanAbove(meanAbove(0) / 10));
}

void RoundPeaks(Wave& wave)
{
    const int reach = wave.rate * kRoundingSeconds, window = 2 * reach + 1;
    std::vector<float>& samples = wave.channels[0];
    // What each sample allows holds for all around it. The mean of that is smooth, and low enough for the peak.
    std::vector<float> gains(samples.size() + window - 1, 1);
    for (size_t i = 0; i < samples.size(); ++i)
        if (const float size = std::abs(samples[i]); size > kHighestPeak)
            for (int near = 0; near < window; ++near)
                gains[i + near] = std::min(gains[i + near], kHighestPeak / size);
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] *= std::accumulate(&gains[i], &gains[i] + window, 0.f) / window;
}

} // namespace

void SetSpeechLoudness(Wave& spoken)
{
    for (int round = 0; round < kRoundings; ++round) {
        const float gain = kLoudness / HeardLoudnessOf(spoken);
        for (float& sample : spoken.channels[0])
            sample *= gain;
        RoundPeaks(spoken);
    }
}

} // namespace content
