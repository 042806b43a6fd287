#pragma once

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

// clang-format off
#define FFMPEG_FUNCTIONS(X)          \
    X(av_dict_free)                  \
    X(av_dict_set)                   \
    X(av_frame_alloc)                \
    X(av_frame_free)                 \
    X(av_log_set_callback)           \
    X(av_packet_alloc)               \
    X(av_packet_free)                \
    X(av_packet_unref)               \
    X(av_read_frame)                 \
    X(avcodec_alloc_context3)        \
    X(avcodec_find_decoder)          \
    X(avcodec_free_context)          \
    X(avcodec_open2)                 \
    X(avcodec_parameters_to_context) \
    X(avcodec_receive_frame)         \
    X(avcodec_send_packet)           \
    X(avformat_close_input)          \
    X(avformat_open_input)
// clang-format on

namespace engine {

/// The FFmpeg libraries pull in over a hundred others, which a start should not pay for. So they are not linked.
struct Ffmpeg
{
    /// The first call loads them, on any thread, or fails.
    static const Ffmpeg& Get();
    /// Whether the libraries have met bad data on this thread since the last call. They step over most of it and tell
    /// only their log.
    static bool TakeComplaint();

#define FFMPEG_POINTER(name) decltype(&::name) name;
    FFMPEG_FUNCTIONS(FFMPEG_POINTER)
#undef FFMPEG_POINTER
};

} // namespace engine
