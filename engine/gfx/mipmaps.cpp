#include "engine/gfx/mipmaps.h"

#include <algorithm>
#include <array>
#include <bit>

namespace engine {
namespace {

Pixel Premultiplied(Pixel pixel)
{
    const auto scaled = [&](unsigned value) { return std::uint8_t((value * pixel.a + 128) * 257 >> 16); };
    return pixel.a == 255 ? pixel : Pixel{scaled(pixel.r), scaled(pixel.g), scaled(pixel.b), pixel.a};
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
        return {{first, first + 1, first + 1}, {128, 128, 0}};
    if (length == 1)
        return {{}, {256}};
    const unsigned left = 256 * (length / 2 - place) / length, right = 256 * (place + 1) / length;
    return {{first, first + 1, first + 2}, {left, 256 - left - right, right}};
}

// Two channels at a time, each in its own half of a word.
inline Pixel Blend(Pixel a, Pixel b, Pixel c, const std::array<unsigned, 3>& shares)
{
    constexpr std::uint32_t kEveryOther = 0x00ff00ff, kHalf = 0x00800080;
    const auto pair = [&](int shift) {
        const auto of = [&](Pixel pixel) { return std::bit_cast<std::uint32_t>(pixel) >> shift & kEveryOther; };
        return ((of(a) * shares[0] + of(b) * shares[1] + of(c) * shares[2] + kHalf) >> 8 & kEveryOther) << shift;
    };
    return std::bit_cast<Pixel>(pair(0) | pair(8));
}

/// Takes a picture's rows from the top down. Each copy passes its rows on to the next as soon as it can, so the copies
/// that are too fine to be kept never exist as a whole.
class MipmapMaker
{
public:
    MipmapMaker(PixelSize size, int halvings)
    {
        for (;; size = {std::max(1, size.width / 2), std::max(1, size.height / 2)}) {
            const bool isLast = size == PixelSize{1, 1}, isKept = isLast || std::ssize(mCopies) >= halvings;
            mCopies.push_back({Bitmap(size.width, isKept ? size.height : 3), size.height, isKept});
            if (isLast)
                break;
        }
        mBlended.resize(mCopies[0].rows.width);
    }

    void Add(std::span<const Pixel> row)
    {
        std::ranges::transform(row, mCopies[0].Row(mCopies[0].rowsDone), [](Pixel it) { return Premultiplied(it); });
        for (size_t number = 0; number < mCopies.size(); ++number) {
            ++mCopies[number].rowsDone;
            if (number + 1 == mCopies.size() || !HalveRow(mCopies[number], mCopies[number + 1]))
                break;
        }
    }

    Mipmaps Finish()
    {
        Mipmaps mipmaps;
        for (Copy& copy : mCopies)
            if (copy.isKept)
                mipmaps.levels.push_back(std::move(copy.rows));
            else
                ++mipmaps.halvings;
        return mipmaps;
    }

private:
    struct Copy
    {
        Bitmap rows; ///< All of them, bottom first, or only the last three.
        int height;
        bool isKept;
        int rowsDone = 0;

        Pixel* Row(int fromTop) { return &rows(0, (height - 1 - fromTop) % rows.height); }
    };

    /// Fills the next row of the half, if all the rows under it are there.
    bool HalveRow(Copy& whole, Copy& half)
    {
        const auto [rows, rowShares] = FootprintAt(half.rowsDone, whole.height);
        if (rows.back() >= whole.rowsDone)
            return false;
        const int width = whole.rows.width;
        const Pixel *a = whole.Row(rows[0]), *b = whole.Row(rows[1]), *c = whole.Row(rows[2]);
        Pixel *blended = mBlended.data(), *out = half.Row(half.rowsDone);
        for (int x = 0; x < width; ++x)
            blended[x] = Blend(a[x], b[x], c[x], rowShares);
        for (int x = 0, count = half.rows.width; x < count; ++x) {
            const auto [places, shares] = FootprintAt(x, width);
            out[x] = Blend(blended[places[0]], blended[places[1]], blended[places[2]], shares);
        }
        return true;
    }

    std::vector<Copy> mCopies;
    std::vector<Pixel> mBlended;
};

} // namespace

Mipmaps MakeMipmaps(const Bitmap& picture, int halvings)
{
    MipmapMaker maker({picture.width, picture.height}, halvings);
    for (int row = 0; row < picture.height; ++row)
        maker.Add({&picture(0, row), size_t(picture.width)});
    return maker.Finish();
}

Mipmaps DecodeMipmaps(std::string_view bytes, int halvings)
{
    MipmapMaker maker(MeasurePicture(bytes).value_or(PixelSize{1, 1}), halvings);
    DecodeRows(bytes, [&](std::span<const Pixel> row) { maker.Add(row); });
    return maker.Finish();
}

} // namespace engine
