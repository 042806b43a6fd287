/*
 * Turns encoded sound bytes into an AudioClip without keeping any decoded sound: it finds the
 * length, channels and frequency, and looks for damage. LoadAudioClip fetches a built-in file and
 * hands it to ReadAudioClip, which picks the reader for the format. Each reader runs its decoder
 * over a MemoryFile and returns a ClipHeader, in which no samples means failure. A flaw is only
 * logged, and the clip is made all the same.
 */
#include "engine/audio/audio_clip.h"

#include "engine/assets/asset_source.h"
#include "engine/base/log.h"

#include <climits>

#include <mpg123.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

/// Lets the decoders read bytes in memory as they would a file.
struct MemoryFile
{
    std::string_view bytes;
    std::int64_t place = 0;

    static MemoryFile& Of(void* handle) { return *static_cast<MemoryFile*>(handle); }

    size_t Read(void* into, size_t most)
    {
        // Copies less than asked near the end and nothing at it, which the decoders take for the
        // end of the file. Seek keeps the place within the bytes, since copy throws beyond them.
        const size_t count = bytes.copy(static_cast<char*>(into), most, place);
        place += count;
        return count;
    }

    /// The new place, or -1.
    std::int64_t Seek(std::int64_t offset, int from)
    {
        // With 1000 bytes, -100 from SEEK_END gives 900. A target outside 0 to 1000 gives -1 and
        // leaves the place as it was.
        offset += from == SEEK_CUR ? place : from == SEEK_END ? std::ssize(bytes) : 0;
        return offset < 0 || offset > std::ssize(bytes) ? -1 : place = offset;
    }
};

struct ClipHeader
{
    std::int64_t samples = 0;
    int channels = 0;
    long frequency = 0;
    const char* flaw = nullptr; ///< Of a clip that can be played all the same.
};

/// Each page of an Ogg stream has a checksum, and the last says that it is the last.
const char* FlawOfOgg(std::string_view bytes)
{
    ogg_sync_state pages;
    ogg_sync_init(&pages);
    if (char* room = ogg_sync_buffer(&pages, std::ssize(bytes)))
        ogg_sync_wrote(&pages, long(bytes.copy(room, bytes.size())));

    // This stays if the pages run out (step 0) before one is marked as the last. A negative step
    // means that bytes were skipped because they formed no valid page.
    const char* flaw = "cut off";
    ogg_page page;
    for (long step; (step = ogg_sync_pageseek(&pages, &page)) != 0;) {
        if (step < 0 || ogg_page_eos(&page)) {
            flaw = step < 0 ? "damaged" : nullptr;
            break;
        }
    }
    ogg_sync_clear(&pages);
    return flaw;
}

ClipHeader ReadVorbisHeader(MemoryFile file)
{
    // There is no close callback, as the bytes belong to the caller. Seek returns a place, but
    // vorbisfile wants 0 for success.
    const ov_callbacks access{
        [](void* into, size_t size, size_t count, void* file) {
            return MemoryFile::Of(file).Read(into, size * count) / size;
        },
        [](void* file, ogg_int64_t offset, int from) { return MemoryFile::Of(file).Seek(offset, from) < 0 ? -1 : 0; },
        nullptr,
        [](void* file) -> long { return MemoryFile::Of(file).place; },
    };
    OggVorbis_File vorbis;
    if (ov_open_callbacks(&file, &vorbis, nullptr, 0, access) != 0)
        return {};
    const ClipHeader header{ov_pcm_total(&vorbis, -1), ov_info(&vorbis, 0)->channels, ov_info(&vorbis, 0)->rate,
                            FlawOfOgg(file.bytes)};
    ov_clear(&vorbis);
    return header;
}

/// MPEG has no checksums to rely on, but one frame follows the other without a gap, and the last is whole.
const char* FlawOfMpeg(mpg123_handle* mpeg, std::string_view bytes)
{
    std::int64_t end = -1;
    for (mpg123_frameinfo frame;
         mpg123_framebyframe_next(mpeg) == MPG123_OK && mpg123_info(mpeg, &frame) == MPG123_OK;) {
        // After a frame at 1000 with 417 bytes the next must start at 1417. The first one has
        // nothing to be compared with.
        if (end >= 0 && mpg123_framepos(mpeg) != end)
            return "damaged";
        end = mpg123_framepos(mpeg) + frame.framesize;
    }
    // Tags may follow the last frame; only a further frame begins with this byte.
    return end >= 0 && end < std::ssize(bytes) && bytes[end] == '\xFF' ? "cut off" : nullptr;
}

ClipHeader ReadMpegHeader(MemoryFile file)
{
    const std::unique_ptr<mpg123_handle, decltype(&mpg123_delete)> mpeg(mpg123_new(nullptr, nullptr), mpg123_delete);
    mpg123_param(mpeg.get(), MPG123_ADD_FLAGS, MPG123_QUIET, 0);
    mpg123_replace_reader_handle(
        mpeg.get(),
        [](void* file, void* into, size_t most) -> ssize_t { return MemoryFile::Of(file).Read(into, most); },
        [](void* file, off_t offset, int from) -> off_t { return MemoryFile::Of(file).Seek(offset, from); }, nullptr);
    ClipHeader header;
    // The scan goes through the whole stream, so that mpg123_length below is exact and not an
    // estimate.
    if (mpg123_open_handle(mpeg.get(), &file) != MPG123_OK || mpg123_scan(mpeg.get()) != MPG123_OK ||
        mpg123_getformat(mpeg.get(), &header.frequency, &header.channels, nullptr) != MPG123_OK)
        return {};
    header.samples = mpg123_length(mpeg.get());
    header.flaw = FlawOfMpeg(mpeg.get(), file.bytes);
    return header;
}

} // namespace

AudioClipPtr ReadAudioClip(std::string name, std::string bytes, AudioFormat format)
{
    const bool isVorbis = format == AudioFormat::OggVorbis;
    const ClipHeader header = isVorbis ? ReadVorbisHeader({bytes}) : ReadMpegHeader({bytes});
    // Catches the empty header of a failed reader too. The upper limits keep the casts to int
    // below from overflowing.
    if (header.samples <= 0 || header.samples > INT_MAX || header.frequency <= 0 || header.frequency > INT_MAX) {
        LogError("The clip \"{}\" holds no {} sound", name, isVorbis ? "Ogg Vorbis" : "MPEG");
        return nullptr;
    }
    if (header.flaw)
        LogError("The clip \"{}\" is {}; what there is of it will play", name, header.flaw);
    // The header holds no view of the bytes, so they can be moved into the clip now.
    return std::make_shared<AudioClip>(std::move(name), int(header.samples), header.channels, int(header.frequency),
                                       std::make_shared<const std::string>(std::move(bytes)));
}

AudioClipPtr LoadAudioClip(std::string_view path)
{
    if (path.empty() || path.ends_with('/'))
        return nullptr;
    std::optional<std::string> bytes = BuiltInAssets().Read(std::string(path) + ".ogg");
    if (!bytes) {
        LogError("The clip \"{}\" is missing", path);
        return nullptr;
    }
    return ReadAudioClip(std::string(path), std::move(*bytes), AudioFormat::OggVorbis);
}

} // namespace engine
