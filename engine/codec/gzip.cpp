/*
 * Packs and unpacks gzip data with one loop: each function prepares a zlib stream and passes its
 * step to PumpStream, which gathers the output piece by piece. The stream's state is released on
 * every way out, failures included.
 */
#include "engine/codec/gzip.h"

#include <memory>

#define ZLIB_CONST
#include <zlib.h>

#include "engine/base/failure.h"

namespace engine {
namespace {

// The added 16 asks zlib for the gzip header and trailer in place of its own.
constexpr int kGzipFormat = MAX_WBITS + 16;
constexpr int kGzipMemoryLevel = 8;

/// Calls deflate or inflate until the stream ends.
std::string PumpStream(z_stream& stream, int (*step)(z_stream*, int), int flush, std::string_view input, size_t limit)
{
    stream.next_in = reinterpret_cast<const Bytef*>(input.data());
    stream.avail_in = uInt(input.size());
    std::string output;
    for (int status = Z_OK; status != Z_STREAM_END;) {
        char piece[1 << 15];
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        status = step(&stream, flush);
        // Input that is cut off ends here too: a step that can make no progress returns
        // Z_BUF_ERROR, so the loop cannot spin.
        if (status != Z_OK && status != Z_STREAM_END)
            Fail("The gzip data is damaged");
        output.append(piece, sizeof piece - stream.avail_out);
        // Checked after each piece, so the output outgrows the limit by at most one piece before
        // this fails. Exactly the limit is allowed.
        if (output.size() > limit)
            Fail("The gzip data holds more than {} bytes", limit);
    }
    return output;
}

} // namespace

std::string Gzip(std::string_view bytes)
{
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipFormat, kGzipMemoryLevel, Z_DEFAULT_STRATEGY);
    const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
    // All input is present, so Z_FINISH applies from the first step; npos means no limit.
    return PumpStream(stream, deflate, Z_FINISH, bytes, std::string::npos);
}

std::string Gunzip(std::string_view packed, size_t maxBytes)
{
    z_stream stream{};
    inflateInit2(&stream, kGzipFormat);
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    return PumpStream(stream, inflate, Z_NO_FLUSH, packed, maxBytes);
}

} // namespace engine
