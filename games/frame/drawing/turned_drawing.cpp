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
constexpr float kClearly = 0.2f; ///< Of what is on one side only, in the lesson's pictures.
constexpr float kUpright = 1.2f; ///< So much taller than wide.

struct Extent
{
    int left, top, right, bottom;
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
};

/// Empty, with no width, for an empty picture.
Extent ExtentOf(const Bitmap& picture)
{
    Extent extent{picture.width, picture.height, 0, 0};
    for (int row = 0; row < picture.height; ++row)
        for (int x = 0; x < picture.width; ++x)
            if (IsDrawn(picture, x, row))
                extent = {std::min(extent.left, x), std::min(extent.top, row), std::max(extent.right, x + 1), row + 1};
    return extent.right ? extent : Extent{};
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

} // namespace

bool LooksBack(const Bitmap& drawing, std::span<const Bitmap> lesson)
{
    // By how much more of the pictures shows a place than its mirror image.
    Shape front{};
    for (const Bitmap& picture : lesson) {
        const Shape shape = ShapeOf(picture);
        for (int i = 0; i < std::ssize(front); ++i)
            front[i] += shape[i] - shape[i + kGrid - 1 - 2 * (i % kGrid)];
    }
    const Shape drawn = ShapeOf(drawing);
    float fits = 0, most = 0;
    for (int i = 0; i < std::ssize(front); ++i) {
        fits += drawn[i] * front[i];
        most += std::abs(front[i]) / 2;
    }
    return fits < -kClearly * most;
}

std::string TurnDrawing(const std::string& drawing, Turn turn, const std::vector<std::string>& lesson)
try {
    const auto load = [](const std::string& path) { return DecodePicture(ReadFile(path)); };
    Bitmap picture = load(drawing);
    if (turn == Turn::Lying) {
        const Extent extent = ExtentOf(picture);
        if (float(extent.Height()) <= float(extent.Width()) * kUpright)
            return drawing;
        picture = LaidDown(picture);
    } else {
        std::vector<Bitmap> pictures(lesson.size());
        std::ranges::transform(lesson, pictures.begin(), load);
        if (!LooksBack(picture, pictures))
            return drawing;
        picture = Mirrored(picture);
    }
    const std::string turned = drawing.substr(0, drawing.rfind('.')) + "_turned.png";
    WriteFile(turned, EncodePng(picture));
    return turned;
} catch (const Failure& failure) {
    Log::W("\"{}\" stays as it was drawn: {}", drawing, failure.what());
    return drawing;
}

} // namespace Zelto::Draw
