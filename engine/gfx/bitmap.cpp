/*
 * Measures, decodes and encodes pictures. Decoding first takes the size from the header bytes and
 * refuses absent or absurd ones, and only then starts a library, whose result must agree with that
 * size. PNG rows come from libpng one at a time where possible, while a JPEG is decoded whole by
 * SDL_image. DecodePicture() is DecodeRows() with a taker that gathers the rows into a bitmap.
 */
#include "engine/gfx/bitmap.h"

#include <algorithm>
#include <memory>

#include <SDL_image.h>
#include <png.h>

#include "engine/base/failure.h"

namespace engine {
namespace {

// A few bytes of a file can claim any size; beyond these it is no picture of ours.
constexpr long long kLongestSide = 16384;
// 67108864, as in 8192 x 8192. A picture of 16384 x 16384 passes the limit on sides but not this
// one.
constexpr long long kMostPixels = 64 << 20;

constexpr std::string_view kPngStart = "\x89PNG\r\n\x1a\n";
constexpr std::string_view kPngEnd = "IEND";
constexpr std::string_view kJpegStart = "\xff\xd8";
constexpr std::string_view kJpegEnd = "\xff\xd9";

bool IsSaneSize(long long width, long long height)
{
    // The sides are checked before they are multiplied, so the product cannot overflow even for
    // two sides of 32 bits.
    return width > 0 && height > 0 && width <= kLongestSide && height <= kLongestSide && width * height <= kMostPixels;
}

// Bytes beyond the end are left out, so reading wholly past it gives 0 instead of failing. The
// bytes 01 2C give 300.
long long BigEndian(std::string_view bytes, size_t at, size_t length)
{
    long long value = 0;
    for (const unsigned char byte : bytes.substr(std::min(at, bytes.size()), length))
        value = value << 8 | byte;
    return value;
}

std::optional<PixelSize> SizeIfSane(long long width, long long height)
{
    return IsSaneSize(width, height) ? std::optional(PixelSize{int(width), int(height)}) : std::nullopt;
}

std::optional<PixelSize> MeasureJpeg(std::string_view bytes)
{
    // Segments are FF, a marker and a length. Markers C0 to C2 open the picture and state its size.
    for (size_t at = kJpegStart.size(); BigEndian(bytes, at, 1) == 0xff; at += 2 + BigEndian(bytes, at + 2, 2)) {
        const auto marker = BigEndian(bytes, at + 1, 1);
        // Without an end marker rfind gives npos, and adding 1 wraps it to 0, which is never above
        // a position. Otherwise the last end marker must not lie before this segment.
        if (marker >= 0xc0 && marker <= 0xc2 && bytes.rfind(kJpegEnd) + 1 > at)
            return SizeIfSane(BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2));
    }
    return std::nullopt;
}

/// libpng itself, since SDL_image neither gives single rows nor keeps the library from printing beside our log.
class PngReader
{
public:
    explicit PngReader(std::string_view bytes) : mRest(bytes) {}
    PngReader(const PngReader&) = delete;
    ~PngReader() { png_destroy_read_struct(&mPng, &mInfo, nullptr); }

    // The library jumps back here when it fails, so all that needs a destructor is a member.
    void Read(PixelSize size, const RowTaker& take)
    {
        // setjmp gives 0 at first and 1 when GiveUp() jumps back, so the failure is raised here
        // and not from within the library's C code.
        if (setjmp(png_jmpbuf(mPng)))
            Fail("The PNG is damaged: {}", mComplaint);
        png_set_read_fn(mPng, this, Supply);
        png_read_info(mPng, mInfo);
        // These calls bring the various kinds of PNG to the four bytes of a Pixel: palettes and
        // low bit depths are expanded, 16 bits become 8, grey becomes RGB, and a picture without
        // alpha becomes opaque.
        png_set_expand(mPng);
        png_set_scale_16(mPng);
        png_set_gray_to_rgb(mPng);
        png_set_add_alpha(mPng, 0xff, PNG_FILLER_AFTER);
        const int passes = png_set_interlace_handling(mPng);
        png_read_update_info(mPng, mInfo);
        // The library writes this many bytes per row, so any other number would not fit the rows
        // of mRows. It counts the conversions only after png_read_update_info().
        if (png_get_rowbytes(mPng, mInfo) != size.width * sizeof(Pixel))
            png_error(mPng, "it states two sizes");

        // Each pass of an interlaced picture adds pixels to the rows of the passes before, so all
        // rows are kept and handed over in the last pass. Otherwise a single row is reused, and
        // what the taker gets is good only during its call.
        mRows = Bitmap(size.width, passes > 1 ? size.height : 1);
        for (int pass = 1; pass <= passes; ++pass)
            for (int row = 0; row < size.height; ++row) {
                Pixel* pixels = &mRows(0, row % mRows.height);
                png_read_row(mPng, &pixels->r, nullptr);
                if (pass == passes)
                    take({pixels, size_t(size.width)});
            }
    }

private:
    static void Supply(png_struct* png, png_byte* into, size_t count)
    {
        std::string_view& rest = static_cast<PngReader*>(png_get_io_ptr(png))->mRest;
        if (count > rest.size())
            png_error(png, "it ends early");
        rest.remove_prefix(rest.copy(reinterpret_cast<char*>(into), count));
    }

    static void GiveUp(png_struct* png, const char* complaint)
    {
        // The text is copied before the jump. libpng does not allow this function to return.
        static_cast<PngReader*>(png_get_error_ptr(png))->mComplaint = complaint;
        png_longjmp(png, 1);
    }

    std::string_view mRest;
    std::string mComplaint;
    Bitmap mRows;
    // Declared after mComplaint, which GiveUp() writes, and before mInfo, which is made from it.
    // The empty function drops warnings.
    png_struct* mPng = png_create_read_struct(PNG_LIBPNG_VER_STRING, this, GiveUp, [](png_struct*, const char*) {});
    png_info* mInfo = png_create_info_struct(mPng);
};

void ReadJpeg(std::string_view bytes, PixelSize size, const RowTaker& take)
{
    [[maybe_unused]] static const int started = IMG_Init(IMG_INIT_JPG);
    using Picture = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    // The stream reads the bytes in place, and the 1 has the loader close it, even on failure.
    const Picture read(IMG_LoadTyped_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, "JPG"),
                       SDL_FreeSurface);
    // RGBA32 names the order of the bytes in memory, which is that of Pixel on any processor.
    const Picture rgba(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                       SDL_FreeSurface);
    if (!rgba || PixelSize{rgba->w, rgba->h} != size)
        Fail("The JPEG is damaged: {}", IMG_GetError());
    for (int row = 0; row < size.height; ++row)
        take({static_cast<const Pixel*>(rgba->pixels) + size_t(row) * size.width, size_t(size.width)});
}

PixelSize SizeOfWholePicture(std::string_view bytes)
{
    const auto size = MeasurePicture(bytes);
    if (!size)
        Fail("These bytes are no whole PNG or JPEG of a usable size");
    return *size;
}

} // namespace

Bitmap::Bitmap(int width, int height, Pixel fill) : width(width), height(height)
{
    // Checked before the memory is taken, and before a negative side could turn into a huge
    // size_t.
    if (!IsSaneSize(width, height))
        Fail("A picture cannot measure {} x {}", width, height);
    pixels.assign(size_t(width) * height, fill);
}

void Bitmap::FlipRows()
{
    Bitmap& self = *this;
    // Of five rows, 0 and 4 then 1 and 3 change places, and row 2 stays. An empty bitmap starts
    // with bottom at -1 and is left alone.
    for (int top = 0, bottom = height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(&self(0, top), &self(0, top) + width, &self(0, bottom));
}

std::optional<PixelSize> MeasurePicture(std::string_view bytes)
{
    // The 8 bytes of the signature, 4 of length and 4 of the chunk's name put the width at 16 and
    // the height at 20.
    if (bytes.starts_with(kPngStart) && bytes.rfind(kPngEnd) != bytes.npos)
        return SizeIfSane(BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4));
    if (bytes.starts_with(kJpegStart))
        return MeasureJpeg(bytes);
    return std::nullopt;
}

Bitmap DecodePicture(std::string_view bytes)
{
    const auto [width, height] = SizeOfWholePicture(bytes);
    Bitmap bitmap(width, height);
    auto next = bitmap.pixels.begin();
    DecodeRows(bytes, [&](std::span<const Pixel> row) { next = std::ranges::copy(row, next).out; });
    return bitmap;
}

void DecodeRows(std::string_view bytes, const RowTaker& take)
{
    // Damage in the middle of a PNG shows only after the taker has received the rows above it. A
    // JPEG fails before its first row.
    if (bytes.starts_with(kPngStart))
        PngReader(bytes).Read(SizeOfWholePicture(bytes), take);
    else
        ReadJpeg(bytes, SizeOfWholePicture(bytes), take);
}

std::string EncodePng(const Bitmap& bitmap)
{
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = png_uint_32(bitmap.width),
                    .height = png_uint_32(bitmap.height),
                    .format = PNG_FORMAT_RGBA,
                    .flags = PNG_IMAGE_FLAG_FAST};
    // An upper bound, so one attempt at writing is enough. The call then sets the size to what it
    // used, and the rest is cut off.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, 0);
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, bitmap.pixels.data(), 0, nullptr))
        Fail("The picture cannot be written as PNG: {}", image.message);
    bytes.resize(size);
    bytes.shrink_to_fit();
    return bytes;
}

} // namespace engine
