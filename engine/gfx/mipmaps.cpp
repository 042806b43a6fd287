#include "engine/gfx/mipmaps.h"

#include <algorithm>
#include <array>
#include <bit>

namespace engine {
namespace {

void Premultiply(Bitmap& picture)
{
    for (Pixel& pixel : picture.pixels) {
        if (pixel.a == 255)
            continue;
        const auto scaled = [&](unsigned value) { return std::uint8_t((value * pixel.a + 128) * 257 >> 16); };
        pixel = {scaled(pixel.r), scaled(pixel.g), scaled(pixel.b), pixel.a};
    }
}

/// The three source pixels under one pixel of a halved row or column, and their shares of 256.
struct Footprint
{
    std::array<int, 3> places;
    std::array<unsigned, 3> shares;
};

// With an odd length the footprints slide, so that the parts of a sheet stay where their coordinates say.
Footprint FootprintAt(int place, int length)
{
    const int first = 2 * place;
    if (length % 2 == 0)
        return {{first, first + 1, first}, {128, 128, 0}};
    if (length == 1)
        return {{}, {256}};
    const unsigned left = 256 * (length / 2 - place) / length, right = 256 * (place + 1) / length;
    return {{first, first + 1, first + 2}, {left, 256 - left - right, right}};
}

// Two channels at a time, each in its own half of a word.
Pixel Blend(Pixel a, Pixel b, Pixel c, const std::array<unsigned, 3>& shares)
{
    constexpr std::uint32_t kEveryOther = 0x00ff00ff, kHalf = 0x00800080;
    const auto pair = [&](int shift) {
        const auto of = [&](Pixel pixel) { return std::bit_cast<std::uint32_t>(pixel) >> shift & kEveryOther; };
        return ((of(a) * shares[0] + of(b) * shares[1] + of(c) * shares[2] + kHalf) >> 8 & kEveryOther) << shift;
    };
    return std::bit_cast<Pixel>(pair(0) | pair(8));
}

Bitmap Halved(const Bitmap& source)
{
    Bitmap half(std::max(1, source.width / 2), std::max(1, source.height / 2));
    std::vector<Footprint> columns(half.width);
    for (int x = 0; x < half.width; ++x)
        columns[x] = FootprintAt(x, source.width);

    std::vector<Pixel> row(source.width);
    for (int y = 0; y < half.height; ++y) {
        const auto [rows, rowShares] = FootprintAt(y, source.height);
        const Pixel *a = &source(0, rows[0]), *b = &source(0, rows[1]), *c = &source(0, rows[2]);
        for (size_t x = 0; x < row.size(); ++x)
            row[x] = Blend(a[x], b[x], c[x], rowShares);
        Pixel* out = &half(0, y);
        for (const auto& [places, shares] : columns)
            *out++ = Blend(row[places[0]], row[places[1]], row[places[2]], shares);
    }
    return half;
}

} // namespace

Mipmaps MakeMipmaps(Bitmap picture, int halvings)
{
    Premultiply(picture);
    picture.FlipRows();
    for (int step = 0; step < halvings; ++step)
        picture = Halved(picture);

    Mipmaps mipmaps{halvings};
    mipmaps.levels.push_back(std::move(picture));
    while (mipmaps.levels.back().pixels.size() > 1)
        mipmaps.levels.push_back(Halved(mipmaps.levels.back()));
    return mipmaps;
}

} // namespace engine
