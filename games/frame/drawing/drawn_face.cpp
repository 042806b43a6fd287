#include "games/frame/drawing/drawn_face.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <utility>

#include "engine/assets/asset_source.h"
#include "engine/base/failure.h"
#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

// Small neural networks tell where a face belongs. tools/faces/train.py has taught them, with the same numbers.
constexpr int kSide = 192;       ///< They look at the drawing through a grid of so many cells a side,
constexpr int kAnswer = 48;      ///< and their answers have so many.
constexpr int kSeen = 4;         ///< Of each cell: red, green, blue and the paper itself.
constexpr int kSaid = 3;         ///< What they answer for each place.
constexpr int kLooks = 3;        ///< At each grid but the finest.
constexpr float kBreadth = 1.9f; ///< From eye to eye, in shares of the size that they answer.

constexpr int kReach = 3;                              ///< Of a face's place, in cells of the answer.
constexpr float kNarrowest = 0.125f, kBroadest = 0.3f; ///< From eye to eye.

/// Some numbers for each cell of a square.
struct Grid
{
    int side, channels;
    std::vector<float> values = std::vector<float>(side * side * channels);

    float* operator()(int x, int y) { return &values[(y * side + x) * channels]; }
    const float* operator()(int x, int y) const { return &values[(y * side + x) * channels]; }

    void Add(const Grid& more) { std::ranges::transform(values, more.values, values.begin(), std::plus()); }

    Grid Mirrored() const
    {
        Grid mirrored = *this;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                std::copy_n((*this)(side - 1 - x, y), channels, mirrored(x, y));
        return mirrored;
    }
};

/// All from 0 to 1.
Grid Seen(const Bitmap& drawing)
{
    const float width = float(drawing.width) / kSide, height = float(drawing.height) / kSide;
    const auto covered = [](int pixel, float from, float to) {
        return std::min(float(pixel + 1), to) - std::max(float(pixel), from);
    };
    Grid seen{kSide, kSeen};
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x) {
            const float left = float(x) * width, top = float(y) * height;
            const int right = std::min(drawing.width, int(std::ceil(left + width)));
            const int bottom = std::min(drawing.height, int(std::ceil(top + height)));
            for (int row = int(top); row < bottom; ++row)
                for (int column = int(left); column < right; ++column) {
                    const Pixel pixel = drawing(column, row);
                    const float paper = float(pixel.a) / 255 * covered(row, top, top + height) *
                                        covered(column, left, left + width) / (width * height);
                    const float colours[] = {pixel.r * paper / 255, pixel.g * paper / 255, pixel.b * paper / 255,
                                             paper};
                    std::ranges::transform(colours, std::span(seen(x, y), kSeen), seen(x, y), std::plus());
                }
        }
    return seen;
}

/// One after another in their file. They have learned apart from each other, and err less often together than alone.
class Networks
{
public:
    Networks()
    {
        const std::string bytes = BuiltInAssets().Read("Draw/face.weights").value_or("");
        std::vector<uint16_t> halves(bytes.size() / sizeof(uint16_t)); // The upper ones, which are exact enough.
        std::memcpy(halves.data(), bytes.data(), halves.size() * sizeof(uint16_t));
        for (const uint16_t half : halves)
            mNumbers.push_back(std::bit_cast<float>(uint32_t(half) << 16));
    }

    /// For each place, as logarithms: how likely a face belongs there, the odds that it is drawn there, and how large
    /// it is. Each network looks at the mirror image, too, which helps as well.
    Grid Answer(const Grid& seen) const
    {
        const Grid mirrored = seen.Mirrored();
        Grid answer{kAnswer, kSaid};
        float looks = 0;
        Numbers left = mNumbers;
        do {
            Numbers same = left;
            for (const Grid& look : {Look(seen, same), Look(mirrored, left).Mirrored()}) {
                answer.Add(look);
                ++looks;
            }
        } while (!left.empty());
        for (float& value : answer.values)
            value /= looks;
        return answer;
    }

private:
    using Numbers = std::span<const float>;

    static Numbers Take(size_t count, Numbers& left)
    {
        if (left.size() < count)
            FailAsOther();
        const Numbers taken = left.first(count);
        left = left.subspan(count);
        return taken;
    }

    [[noreturn]] static void FailAsOther() { Fail("Draw/face.weights is for other networks"); }

    /// With the first network of those left.
    static Grid Look(Grid seen, Numbers& left)
    {
        const float grids = Take(1, left)[0];
        if (!(grids >= 3 && grids <= 8))
            FailAsOther();
        const Numbers channels = Take(size_t(grids), left); // What it notes of each cell, in ever coarser grids.
        if (channels[0] != kSeen)
            FailAsOther();

        std::vector<Grid> kept{std::move(seen)};
        for (int i = 1; i < std::ssize(channels); ++i) {
            const int side = kSide >> i, notes = int(channels[i]);
            kept.push_back(Step(kept.back(), side, notes, left));
            for (int again = 1; i > 1 && again < kLooks; ++again)
                kept.back().Add(Step(kept.back(), side, notes, left));
        }
        Grid answer = std::move(kept.back());
        for (int i = int(std::ssize(channels)) - 2; kSide >> i <= kAnswer; --i) {
            answer = Step(answer, kSide >> i, int(channels[i]), left);
            answer.Add(kept[i]);
        }
        return Step(answer, answer.side, kSaid, left);
    }

    /// Each cell of the new grid, which may be finer or coarser, adds up what the 3 x 3 cells around it say, each with
    /// its weight. What is below 0 doesn't count.
    static Grid Step(const Grid& from, int side, int channels, Numbers& left)
    {
        const float* const first = Take(channels * (1 + 9 * from.channels), left).data();
        Grid to{side, channels};
        const int finer = std::max(from.side, side);
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x) {
                float* const sum = to(x, y);
                std::copy_n(first, channels, sum);
                const float* weight = first + channels;
                for (int dy = -1; dy <= 1; ++dy)
                    for (int dx = -1; dx <= 1; ++dx, weight += from.channels * channels) {
                        const int nearX = x * finer / side + dx, nearY = y * finer / side + dy;
                        if (std::min(nearX, nearY) < 0 || std::max(nearX, nearY) >= finer)
                            continue;
                        const float* const said = from(nearX * from.side / finer, nearY * from.side / finer);
                        for (int i = 0; i < from.channels; ++i)
                            if (said[i] > 0)
                                for (int j = 0; j < channels; ++j)
                                    sum[j] += said[i] * weight[i * channels + j];
                    }
            }
        return to;
    }

    std::vector<float> mNumbers;
};

} // namespace

std::optional<FacePlace> PlaceForFace(const Bitmap& drawing)
{
    if (std::ranges::none_of(drawing.pixels, [](Pixel pixel) { return pixel.a > 0; }))
        return {};
    static const Networks networks;
    const Grid answer = networks.Answer(Seen(drawing));
    float highest = answer.values[0];
    for (size_t i = 0; i < answer.values.size(); i += answer.channels)
        highest = std::max(highest, answer.values[i]);

    FacePlace best;
    float most = 0;
    for (int cell = 0; cell < answer.side * answer.side; ++cell) {
        const int atX = cell % answer.side, atY = cell / answer.side;
        float likely = 0, drawn = 0, size = 0;
        Vec2 middle;
        for (int y = std::max(0, atY - kReach); y <= std::min(answer.side - 1, atY + kReach); ++y)
            for (int x = std::max(0, atX - kReach); x <= std::min(answer.side - 1, atX + kReach); ++x) {
                const float share = std::exp(answer(x, y)[0] - highest);
                likely += share, drawn += share * answer(x, y)[1], size += share * answer(x, y)[2];
                middle += Vec2{float(x) + 0.5f, float(y) + 0.5f} * share;
            }
        if (likely > most) {
            most = likely;
            middle = middle / (likely * float(answer.side));
            best = {{middle.x, 1 - middle.y},
                    std::clamp(kBreadth * std::exp(size / likely), kNarrowest, kBroadest),
                    drawn / likely};
        }
    }
    return best;
}

bool FoodHasFace(const std::string& path, const Rect& part)
{
    try {
        const std::optional<FacePlace> place = PlaceForFace(LoadPart(path, part));
        return place && place->IsDrawnOnFood();
    } catch (const Failure&) {
        return false;
    }
}

} // namespace Zelto::Draw
