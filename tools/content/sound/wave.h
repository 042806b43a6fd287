#pragma once

#include <string>
#include <vector>

namespace content {

/// Samples from -1 to 1, in channels of equal length.
struct Wave
{
    int rate = 0;
    std::vector<std::vector<float>> channels;

    size_t Samples() const { return channels[0].size(); }
    double Seconds() const { return double(Samples()) / rate; }

    /// Cuts, or fills up with silence.
    void SetSeconds(double seconds);
    /// Lays another wave of any rate over this one. What reaches beyond the end is lost.
    void Add(const Wave& other, double atSeconds);
    /// Scales it so that its loudest tenth of a second has this mean level, as far as its peaks allow.
    void SetLoudness(float level);

    std::string OggVorbis() const;

private:
    /// The mean level of the loudest tenth of a second.
    double Loudness() const;
    double Peak() const;
};

} // namespace content
