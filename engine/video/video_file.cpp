/*
 * Reads WebM and MP4 files through FFmpeg. The constructor walks all video packets for length,
 * frame count, size and damage; ReadSound then turns the audio into a WAVE file in memory;
 * NewPictureAt keeps its Track between calls and decodes forward from there. A Track holds the
 * packet that comes next, and both Skip and Decode move it on. Complaints gather per thread, so
 * the constructor and NewPictureAt empty them before decoding and take them after.
 */
#include "engine/video/video_file.h"

#include "engine/base/failure.h"
#include "engine/time/clock.h"
#include "engine/video/ffmpeg.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <span>

namespace engine {
namespace {

// Files come from outside, and some other formats can name further files and addresses to open.
constexpr const char* kVideoFormats = "matroska,webm,mov,mp4";
constexpr int kMostVideoPixels = 4096 * 2304;
constexpr double kLongestVideoSeconds = 3600;
// At 48000 Hz in stereo this is 32,000,000 / 96,000, about 333 seconds. Checked between packets,
// so the last may go beyond it.
constexpr size_t kMostSoundSamples = 32'000'000;

template <class T>
using Owned = std::unique_ptr<T, std::function<void(T*)>>;

template <class T>
Owned<T> Own(T* thing, void (*free)(T**))
{
    return {thing, [free](T* held) { free(&held); }};
}

/// 16-bit samples behind the header that the mixer wants.
std::string WaveFileOf(const std::vector<std::int16_t>& samples, int channels, int rate)
{
    const auto little = [](size_t value, int count) {
        std::string bytes;
        for (; count-- > 0; value >>= 8)
            bytes += char(value);
        return bytes;
    };
    const size_t size = samples.size() * 2;
    // 36 is the header's 44 bytes less the 8 of "RIFF" and the size itself. Stereo at 48000 Hz
    // gives 192000 bytes a second and 4 for each pair of samples.
    std::string file = "RIFF" + little(36 + size, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(channels, 2) +
                       little(rate, 4) + little(size_t(rate) * channels * 2, 4) + little(channels * 2, 2) +
                       little(16, 2) + "data" + little(size, 4);
    return std::move(file.append(reinterpret_cast<const char*>(samples.data()), size));
}

} // namespace

/// The first track of one kind, from its start. Going back means opening it again: seeking fails in a cut file.
class VideoFile::Track
{
public:
    // Every early return leaves mStream null, which HasEnded reports, so a file that cannot be
    // opened looks like an empty one.
    Track(const std::string& path, AVMediaType kind)
    {
        AVDictionary* options = nullptr;
        av.av_dict_set(&options, "format_whitelist", kVideoFormats, 0);
        AVFormatContext* file = nullptr;
        const int outcome = av.avformat_open_input(&file, ("file:" + path).c_str(), nullptr, &options);
        av.av_dict_free(&options);
        if (outcome < 0)
            return;
        mFile = Own(file, av.avformat_close_input);

        const std::span streams(file->streams, file->nb_streams);
        const auto stream = std::ranges::find(streams, kind, [](AVStream* s) { return s->codecpar->codec_type; });
        const AVCodec* codec =
            stream == streams.end() ? nullptr : av.avcodec_find_decoder((*stream)->codecpar->codec_id);
        if (!codec)
            return;
        mDecoder = Own(av.avcodec_alloc_context3(codec), av.avcodec_free_context);
        mDecoder->max_pixels = kMostVideoPixels;
        if (av.avcodec_parameters_to_context(mDecoder.get(), (*stream)->codecpar) < 0 ||
            av.avcodec_open2(mDecoder.get(), codec, nullptr) < 0)
            return;
        // Set last: from here on the track counts as open. Skip must fetch the first packet before
        // Ticks can read its time.
        mStream = *stream;
        Skip();
        mFirstTicks = Ticks();
    }

    bool HasEnded() const { return !mStream; }
    /// Of the packet that comes next, in seconds since the first.
    double Start() const { return (Ticks() - mFirstTicks) * av_q2d(mStream->time_base); }
    double End() const { return Start() + mPacket->duration * av_q2d(mStream->time_base); }

    void Skip()
    {
        do {
            av.av_packet_unref(mPacket.get());
            if (av.av_read_frame(mFile.get(), mPacket.get()) < 0)
                mStream = nullptr;
        } while (mStream && mPacket->stream_index != mStream->index);
    }

    /// Decodes the next packet; a damaged one gives nothing. The last frame stays valid until another has come.
    void Decode(const std::function<void(const AVFrame&)>& take)
    {
        av.avcodec_send_packet(mDecoder.get(), mPacket.get());
        while (av.avcodec_receive_frame(mDecoder.get(), mComing.get()) == 0) {
            // The decoder clears the frame it is given, so it gets the older one while mLatest
            // keeps its planes.
            std::swap(mComing, mLatest);
            take(*mLatest);
        }
        Skip();
    }

private:
    // Decode times rise from packet to packet, while display times may jump back and forth where
    // pictures are stored out of order.
    double Ticks() const { return double(mPacket->dts == AV_NOPTS_VALUE ? mPacket->pts : mPacket->dts); }

    const Ffmpeg& av = Ffmpeg::Get();
    Owned<AVFormatContext> mFile;
    Owned<AVCodecContext> mDecoder;
    Owned<AVPacket> mPacket = Own(av.av_packet_alloc(), av.av_packet_free);
    Owned<AVFrame> mComing = Own(av.av_frame_alloc(), av.av_frame_free),
                   mLatest = Own(av.av_frame_alloc(), av.av_frame_free);
    AVStream* mStream = nullptr;
    double mFirstTicks = 0;
};

VideoFile::VideoFile(std::string path, bool withSound) : mPath(std::move(path))
{
    Ffmpeg::TakeComplaint(); // about another file
    for (Track track(mPath, AVMEDIA_TYPE_VIDEO); !track.HasEnded(); ++mFrameCount) {
        mSeconds = std::max(mSeconds, track.End());
        // One decoded picture tells the size; the packets after it are only counted, which is far
        // quicker.
        if (mSize.width > 0) {
            track.Skip();
            continue;
        }
        track.Decode([&](const AVFrame& frame) {
            if (frame.format != AV_PIX_FMT_YUV420P)
                Fail("its pictures are not YUV 4:2:0");
            mSize = {frame.width, frame.height};
        });
    }
    if (mSize.width == 0)
        Fail("it is missing, or no WebM or MP4 with a picture in it");
    if (mSeconds > kLongestVideoSeconds)
        Fail("it claims to last {:.0f} s", mSeconds);
    // Taken before the sound is read, so that a run tells the same with and without a loudspeaker.
    mIsDamaged = Ffmpeg::TakeComplaint();
    if (withSound)
        ReadSound();
}

VideoFile::~VideoFile() = default;

void VideoFile::ReadSound()
{
    std::vector<std::int16_t> samples;
    int channels = 0, rate = 0;
    for (Track track(mPath, AVMEDIA_TYPE_AUDIO); !track.HasEnded() && samples.size() < kMostSoundSamples;) {
        track.Decode([&](const AVFrame& frame) {
            // Vorbis, Opus, AAC and MP3 all decode to this format.
            if (frame.format != AV_SAMPLE_FMT_FLTP)
                return;
            if (channels == 0) {
                // The first frame decides for the whole clip; of more than two channels the first
                // two are kept.
                channels = std::min(frame.ch_layout.nb_channels, 2);
                rate = frame.sample_rate;
            }
            for (int i = 0; i < frame.nb_samples; ++i) {
                for (int channel = 0; channel < channels; ++channel) {
                    // Each channel has its own plane. The remainder keeps the interleaving when a
                    // later frame has fewer channels: with mono after stereo, 1 % 1 = 0 reads the
                    // one plane twice.
                    const auto* plane =
                        reinterpret_cast<const float*>(frame.data[channel % frame.ch_layout.nb_channels]);
                    // Clamped because a value outside the 16-bit range has no defined conversion;
                    // 0.5 becomes 16383.
                    samples.push_back(std::int16_t(std::fmax(-1.f, std::fmin(plane[i], 1.f)) * INT16_MAX));
                }
            }
        });
    }
    // Samples exist only if channels was set to at least 1, so the division holds.
    if (!samples.empty())
        mSound = {mPath, int(samples.size() / channels), channels, rate,
                  std::make_shared<const std::string>(WaveFileOf(samples, channels, rate))};
}

void VideoFile::Rewind()
{
    // Without a track, NewPictureAt opens the file again and can give a picture even for the same
    // moment.
    mPictures = nullptr;
}

std::optional<YuvPlanes> VideoFile::NewPictureAt(double seconds)
{
    Ffmpeg::TakeComplaint();
    if (!mPictures || seconds < mLastAsked)
        mPictures = std::make_unique<Track>(mPath, AVMEDIA_TYPE_VIDEO);
    mLastAsked = seconds;

    std::optional<YuvPlanes> picture;
    // Decodes every packet that is due, since pictures build on earlier ones, and keeps only the
    // last. With packets at 0, 0.04, 0.08 and 0.12 s, a first call for 0.1 goes through three,
    // slack aside.
    while (!mPictures->HasEnded() && mPictures->Start() <= seconds + Clock::kSlack) {
        mPictures->Decode([&](const AVFrame& frame) {
            // A frame of the wrong format or size also discards the one before it, whose planes
            // the next decode may overwrite.
            picture.reset();
            if (frame.format == AV_PIX_FMT_YUV420P && mSize == PixelSize{frame.width, frame.height})
                picture = {{frame.data[0], frame.data[1], frame.data[2]},
                           {frame.linesize[0], frame.linesize[1], frame.linesize[2]}};
        });
    }
    mIsDamaged |= Ffmpeg::TakeComplaint();
    return picture;
}

} // namespace engine
