#include "games/frame/drawing/turned_drawing.h"

#include <algorithm>
#include <array>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

constexpr int kGrid = 32;
constexpr float kClearly = 0.2f;                       ///< Of what is on one side only, in the lesson's pictures.
constexpr float kLonger = 1.2f;                        ///< So much taller than wide, or wider than tall.
constexpr float kThinPole = 0.25f, kLeastPole = 0.25f; ///< Of the drawing's width and height.
constexpr int kBroad = kGrid * 9 / 32;                 ///< A cab or a hull; not a funnel, a mast or a beak.

struct Extent
{
    int left, top, right, bottom;
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
};

/// Of what these rows show. Empty, with no width, for nothing.
Extent ExtentOf(const Bitmap& picture, int fromRow, int toRow)
{
    Extent extent{picture.width, picture.height, 0, 0};
    for (int row = fromRow; row < toRow; ++row)
        for (int x = 0; x < picture.width; ++x)
            if (IsDrawn(picture, x, row))
                extent = {std::min(extent.left, x), std::min(extent.top, row), std::max(extent.right, x + 1), row + 1};
    return extent.right ? extent : Extent{};
}

Extent ExtentOf(const Bitmap& picture)
{
    return ExtentOf(picture, 0, picture.height);
}

/// What is drawn, 1 or 0, on a grid that is stretched over it; row by row.
using Shape = std::array<float, kGrid * kGrid>;

Shape ShapeOf(const Bitmap& picture)
{
    Shape shape{};
    const Extent extent = ExtentOf(picture);
    for (int i = 0; extent.Width() > 0 && i < std::ssize(shape); ++i) {
        const int x = extent.left + (2 * (i % kGrid) + 1) * extent.Width() / (2 * kGrid);
        const int row = extent.top + (2 * (i / kGrid) + 1) * extent.Height() / (2 * kGrid);
        shape[i] = IsDrawn(picture, x, row);
    }
    return shape;
}

Shape BroadPartsOf(const Bitmap& picture)
{
    Shape shape = ShapeOf(picture);
    for (auto row = shape.begin(); row != shape.end(); row += kGrid)
        for (auto from = row; from != row + kGrid;) {
            const auto to = std::find_if(from, row + kGrid, [&](float drawn) { return drawn != *from; });
            if (to - from < kBroad)
                std::fill(from, to, 0.f);
            from = to;
        }
    return shape;
}

/// On which side of a picture's upper half something narrow rises: from -1, all at the left, to 1.
float RisingSideOf(const Bitmap& picture)
{
    const Shape shape = ShapeOf(picture), broad = BroadPartsOf(picture);
    float narrow = 0, side = 0;
    for (int i = 0; i < std::ssize(shape) / 2; ++i) {
        narrow += shape[i] - broad[i];
        side += (shape[i] - broad[i]) * (2 * float(i % kGrid) + 1 - kGrid) / kGrid;
    }
    return narrow > 0 ? side / narrow : 0;
}

/// From 1, if the broad parts are where only the lesson's pictures have theirs, to -1 for the other way round.
float FitOfBroadParts(const Bitmap& drawing, std::span<const Bitmap> lesson)
{
    // By how much more of the pictures shows a place than its mirror image.
    Shape front{};
    for (const Bitmap& picture : lesson) {
        const Shape shape = BroadPartsOf(picture);
        for (int i = 0; i < std::ssize(front); ++i)
            front[i] += shape[i] - shape[i + kGrid - 1 - 2 * (i % kGrid)];
    }
    const Shape drawn = BroadPartsOf(drawing);
    float fits = 0, most = 0;
    for (int i = 0; i < std::ssize(front); ++i) {
        fits += drawn[i] * front[i];
        most += std::abs(front[i]) / 2;
    }
    return most > 0 ? fits / most : 0;
}

Bitmap Mirrored(const Bitmap& picture)
{
    Bitmap mirrored = picture;
    for (int row = 0; row < picture.height; ++row)
        std::reverse(&mirrored(0, row), &mirrored(0, row) + picture.width);
    return mirrored;
}

/// By a quarter, clockwise.
Bitmap LaidDown(const Bitmap& picture)
{
    Bitmap lying(picture.height, picture.width);
    for (int row = 0; row < lying.height; ++row)
        for (int x = 0; x < lying.width; ++x)
            lying(x, row) = picture(row, picture.height - 1 - x);
    return lying;
}

/// False if the drawing has none.
bool TakeOffPole(Bitmap& flag)
{
    const Extent all = ExtentOf(flag);
    const auto isPole = [&](int row) {
        return float(ExtentOf(flag, row, row + 1).Width()) < kThinPole * float(all.Width());
    };
    int top = all.bottom;
    while (top > all.top && isPole(top - 1))
        --top;
    if (top == all.top || float(all.bottom - top) <= kLeastPole * float(all.Height()))
        return false;
    const Extent pole = ExtentOf(flag, top, top + 1);
    std::fill(&flag(0, top), flag.pixels.data() + flag.pixels.size(), Pixel{});
    if (pole.left + pole.right > all.left + all.right + all.Width() / 2)
        flag = Mirrored(flag);
    return true;
}

} // namespace

bool LooksBack(const Bitmap& drawing, std::span<const Bitmap> lesson)
{
    // An engine has its cab behind, and in front a funnel, which may be all that rises.
    float side = 0;
    for (const Bitmap& picture : lesson)
        side += RisingSideOf(picture) / float(lesson.size());
    const float rising = std::abs(side) > kClearly ? std::copysign(1.f, side) * RisingSideOf(drawing) : 0;
    return FitOfBroadParts(drawing, lesson) + rising < -kClearly;
}

std::string TurnDrawing(const std::string& drawing, Turn turn, const std::vector<std::string>& lesson)
try {
    const auto load = [](const std::string& path) { return DecodePicture(ReadFile(path)); };
    Bitmap picture = load(drawing);
    const Extent extent = ExtentOf(picture);
    if (turn == Turn::Lying) {
        if (float(extent.Height()) <= float(extent.Width()) * kLonger)
            return drawing;
        picture = LaidDown(picture);
    } else if (turn == Turn::OffPole) {
        if (!TakeOffPole(picture))
            return drawing;
    } else {
        std::vector<Bitmap> pictures(lesson.size());
        std::ranges::transform(lesson, pictures.begin(), load);
        if (turn == Turn::Upright) {
            if (float(extent.Width()) <= float(extent.Height()) * kLonger)
                return drawing;
            std::ranges::transform(pictures, pictures.begin(), LaidDown); // Their noses are at the right now.
            picture = LaidDown(LooksBack(picture, pictures) ? picture : Mirrored(picture));
        } else if (LooksBack(picture, pictures)) {
            picture = Mirrored(picture);
        } else {
            return drawing;
        }
    }
    const std::string turned = drawing.substr(0, drawing.rfind('.')) + "_turned.png";
    WriteFile(turned, EncodePng(picture));
    return turned;
} catch (const Failure& failure) {
    Log::W("\"{}\" stays as it was drawn: {}", drawing, failure.what());
    return drawing;
}

} // namespace Zelto::Draw
