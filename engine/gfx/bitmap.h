#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

/// Red, green, blue and alpha as bytes, not premultiplied.
struct alignas(4) Pixel
{
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Pixel&) const = default;
};

constexpr Pixel ToPixel(Color color)
{
    const auto byte = [](float value) { return std::uint8_t(value > 0 ? value < 1 ? value * 255 + 0.5f : 255 : 0); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

constexpr Color ToColor(Pixel pixel)
{
    return {pixel.r / 255.f, pixel.g / 255.f, pixel.b / 255.f, pixel.a / 255.f};
}

struct PixelSize
{
    int width = 0, height = 0;

    bool operator==(const PixelSize&) const = default;
};

/// A picture in memory as files hold it: the TOP row first. A plain value, good on any thread.
struct Bitmap
{
    int width = 0, height = 0;
    std::vector<Pixel> pixels;

    Bitmap() = default;
    /// Fails for a size that no picture can have.
    Bitmap(int width, int height, Pixel fill = {});

    Pixel& operator()(int x, int row) { return pixels[size_t(row) * width + x]; }
    const Pixel& operator()(int x, int row) const { return pixels[size_t(row) * width + x]; }
    void FlipRows();
};

/// From the bytes of a PNG or JPEG file. Fails for anything else, and for pictures of absurd size.
Bitmap DecodePicture(std::string_view bytes);

/// The same from the top down, without holding the whole picture.
using RowTaker = std::function<void(std::span<const Pixel>)>;
void DecodeRows(std::string_view bytes, const RowTaker& take);

/// The size of a PNG or JPEG without decoding it; none for other bytes, and for a file that was cut off.
std::optional<PixelSize> MeasurePicture(std::string_view bytes);

std::string EncodePng(const Bitmap& bitmap);

} // namespace engine
