/*
 * Edits sampled sound held as one vector of floats per channel, and encodes it as Ogg Vorbis in
 * memory. The channels are expected to be equally long. Lengths in seconds are rounded to whole
 * samples at the wave's own rate, and mixing converts from the other wave's rate. Loudness and
 * Peak measure, and SetLoudness combines both into one gain.
 */
#include "tools/content/sound/wave.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <vorbis/vorbisenc.h>

namespace content {

namespace {

constexpr float kVorbisQuality = 0.3f;
constexpr float kHighestPeak = 0.8f; // Leaves room for the other channels of the mixer.
constexpr size_t kEncodedAtOnce = 4096;

void AppendPages(ogg_stream_state& stream, int (*next)(ogg_stream_state*, ogg_page*), std::string& bytes)
{
    // A page points into the stream's own memory, so it is copied before the next call. `next` is
    // either ogg_stream_flush, which also gives out unfilled pages, or ogg_stream_pageout, which
    // waits for enough data.
    for (ogg_page page; next(&stream, &page);)
        bytes.append(page.header, page.header + page.header_len).append(page.body, page.body + page.body_len);
}

} // namespace

void Wave::SetSeconds(double seconds)
{
    for (std::vector<float>& channel : channels)
        channel.resize(std::lround(seconds * rate));
}

// Mixes without lengthening this wave: what would lie past its end is dropped. A mono wave goes
// into all channels, thanks to the modulo.
void Wave::Add(const Wave& other, double atSeconds)
{
    const size_t start = std::lround(atSeconds * rate);
    for (size_t c = 0; c < channels.size(); ++c) {
        const std::vector<float>& from = other.channels[c % other.channels.size()];
        for (size_t i = start; i < Samples(); ++i) {
            // With 22050 Hz going into 44100 Hz, the third sample after the start lies at 1.5,
            // halfway between samples 1 and 2 of the other wave.
            const double place = double(i - start) * other.rate / rate;
            const size_t before = place;
            if (before + 1 >= from.size())
                break;
            channels[c][i] += std::lerp(from[before], from[before + 1], float(place - before));
        }
    }
}

// The root mean square of the loudest tenth of a second in any channel, so pauses don't make a
// sound count as quieter. A sound shorter than that is still divided by the full window and
// measures lower.
double Wave::Loudness() const
{
    const size_t window = rate / 10;
    double loudest = 0;
    for (const std::vector<float>& channel : channels) {
        double energy = 0;
        for (size_t i = 0; i < channel.size(); ++i) {
            // The sum slides along: each sample enters, and the one a window earlier leaves.
            energy += std::pow(channel[i], 2) - (i >= window ? std::pow(channel[i - window], 2) : 0);
            loudest = std::max(loudest, energy);
        }
    }
    return std::sqrt(loudest / window);
}

double Wave::Peak() const
{
    double peak = 0;
    for (const std::vector<float>& channel : channels)
        for (const float sample : channel)
            peak = std::max<double>(peak, std::abs(sample));
    return peak;
}

void Wave::SetLoudness(float level)
{
    const double peak = Peak();
    // Silence stays as it is; a gain for it would need a division by zero.
    if (peak == 0)
        return;
    // The peak can win: for level 0.25, a loudness of 0.1 asks for 2.5, but a peak of 0.5 allows
    // 0.8 / 0.5 = 1.6.
    const float gain = std::min(level / Loudness(), kHighestPeak / peak);
    for (std::vector<float>& channel : channels)
        for (float& sample : channel)
            sample *= gain;
}

std::string Wave::OggVorbis() const
{
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, channels.size(), rate, kVorbisQuality) != 0)
        throw std::runtime_error("the Vorbis encoder refuses this rate.");
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    ogg_stream_state stream;
    // The fixed serial number keeps the bytes the same for the same samples.
    ogg_stream_init(&stream, 1);

    std::string bytes;
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers)
        ogg_stream_packetin(&stream, &header);
    // Flushing ends the header pages here, as Vorbis wants its sound to begin on a fresh page.
    AppendPages(stream, ogg_stream_flush, bytes);

    // A last round without samples tells the encoder that the stream ends.
    for (size_t done = 0, count = 1; count > 0; done += count) {
        // 10000 samples go in as 4096, 4096, 1808 and 0.
        count = std::min(kEncodedAtOnce, Samples() - done);
        float** buffers = vorbis_analysis_buffer(&encoder, kEncodedAtOnce);
        for (size_t c = 0; c < channels.size(); ++c)
            std::copy_n(channels[c].begin() + done, count, buffers[c]);
        vorbis_analysis_wrote(&encoder, count);
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet);)
                ogg_stream_packetin(&stream, &packet);
        }
        // The end can only be cut to the sample if it doesn't lie on the first page of sound.
        AppendPages(stream, done == 0 ? ogg_stream_flush : ogg_stream_pageout, bytes);
    }

    ogg_stream_clear(&stream);
    vorbis_comment_clear(&comment);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_info_clear(&info);
    return bytes;
}

} // namespace content
