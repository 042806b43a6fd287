#include "engine/gfx/bitmap.h"

#include <algorithm>
#include <cstring>
#include <memory>

#include <SDL_image.h>
#include <png.h>

#include "engine/base/failure.h"

namespace engine {
namespace {

// A few bytes of a file can claim any size; beyond these it is no picture of ours.
constexpr long long kLongestSide = 16384;
constexpr long long kMostPixels = 64 << 20;

constexpr std::string_view kPngStart = "\x89PNG\r\n\x1a\n";
constexpr std::string_view kPngEnd = "IEND";
constexpr std::string_view kJpegStart = "\xff\xd8";
constexpr std::string_view kJpegEnd = "\xff\xd9";

bool IsSaneSize(long long width, long long height)
{
    return width > 0 && height > 0 && width <= kLongestSide && height <= kLongestSide && width * height <= kMostPixels;
}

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
        if (marker >= 0xc0 && marker <= 0xc2 && bytes.rfind(kJpegEnd) + 1 > at)
            return SizeIfSane(BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2));
    }
    return std::nullopt;
}

// libpng itself, since SDL_image lets it print its complaints beside our log.
void DecodePng(std::string_view bytes, Bitmap& bitmap)
{
    png_image image{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()))
        Fail("The PNG is damaged: {}", image.message);
    if (int(image.width) != bitmap.width || int(image.height) != bitmap.height) {
        png_image_free(&image);
        Fail("The PNG states two sizes");
    }
    image.format = PNG_FORMAT_RGBA;
    if (!png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr))
        Fail("The PNG is damaged: {}", image.message);
}

void DecodeJpeg(std::string_view bytes, Bitmap& bitmap)
{
    [[maybe_unused]] static const int started = IMG_Init(IMG_INIT_JPG);
    using Picture = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    const Picture read(IMG_LoadTyped_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, "JPG"),
                       SDL_FreeSurface);
    const Picture rgba(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                       SDL_FreeSurface);
    if (!rgba || rgba->w != bitmap.width || rgba->h != bitmap.height)
        Fail("The JPEG is damaged: {}", IMG_GetError());
    std::memcpy(bitmap.pixels.data(), rgba->pixels, bitmap.pixels.size() * sizeof(Pixel));
}

} // namespace

Bitmap::Bitmap(int width, int height, Pixel fill) : width(width), height(height)
{
    if (!IsSaneSize(width, height))
        Fail("A picture cannot measure {} x {}", width, height);
    pixels.assign(size_t(width) * height, fill);
}

void Bitmap::FlipRows()
{
    Bitmap& self = *this;
    for (int top = 0, bottom = height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(&self(0, top), &self(0, top) + width, &self(0, bottom));
}

std::optional<PixelSize> MeasurePicture(std::string_view bytes)
{
    if (bytes.starts_with(kPngStart) && bytes.rfind(kPngEnd) != bytes.npos)
        return SizeIfSane(BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4));
    if (bytes.starts_with(kJpegStart))
        return MeasureJpeg(bytes);
    return std::nullopt;
}

Bitmap DecodePicture(std::string_view bytes)
{
    const auto size = MeasurePicture(bytes);
    if (!size)
        Fail("These bytes are no whole PNG or JPEG of a usable size");
    Bitmap bitmap(size->width, size->height);
    (bytes.starts_with(kPngStart) ? DecodePng : DecodeJpeg)(bytes, bitmap);
    return bitmap;
}

std::string EncodePng(const Bitmap& bitmap)
{
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = png_uint_32(bitmap.width),
                    .height = png_uint_32(bitmap.height),
                    .format = PNG_FORMAT_RGBA,
                    .flags = PNG_IMAGE_FLAG_FAST};
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, 0);
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, bitmap.pixels.data(), 0, nullptr))
        Fail("The picture cannot be written as PNG: {}", image.message);
    bytes.resize(size);
    bytes.shrink_to_fit();
    return bytes;
}

} // namespace engine
