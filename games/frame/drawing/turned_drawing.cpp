#include "games/frame/drawing/turned_drawing.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "games/frame/drawing/drawn_shape.h"

namespace Zelto::Draw {
namespace {

constexpr int kGrid = 32;
constexpr float kOnOneSide = 0.2f;                     ///< Of what is on one side only, in the lesson's pictures.
constexpr float kRisesOnOneSide = 0.25f;               ///< The same of what rises above the rest.
constexpr float kUneven = kGrid / 10.f;                ///< So much thinner is no waist yet.
constexpr float kClearly = 0.25f;                      ///< So much more alike.
constexpr float kLong = 1.25f;                         ///< So many times as long as broad.
constexpr float kNarrowNose = 0.35f;                   ///< Of the whole breadth.
constexpr float kLeaning = 22;                         ///< In degrees. What leans less lies, or stands.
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

/// On which side a picture has a waist, as a fish has before its tail: from -1, all at the left, to 1.
float WaistSideOf(const Bitmap& picture)
{
    const Shape shape = ShapeOf(picture);
    std::array<float, kGrid> slices{};
    for (int i = 0; i < std::ssize(shape); ++i)
        slices[i % kGrid] += shape[i];
    float waist = 0, side = 0;
    for (auto slice = slices.begin(); slice != slices.end(); ++slice) {
        const float before = *std::max_element(slices.begin(), slice + 1),
                    after = *std::max_element(slice, slices.end());
        const float depth = std::max(0.f, std::min(before, after) - *slice - kUneven);
        waist += depth;
        side += depth * float(2 * (slice - slices.begin()) + 1 - kGrid) / kGrid;
    }
    return waist > 0 ? side / waist : 0;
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

Bitmap Flipped(Bitmap picture)
{
    picture.FlipRows();
    return picture;
}

/// Clockwise, and cut to a square.
Bitmap TurnedBy(float degrees, const Bitmap& picture)
{
    const float sine = std::sin(degrees * kRadiansPerDegree), cosine = std::cos(degrees * kRadiansPerDegree);
    const int middle = (picture.width + picture.height) / 2;
    Bitmap turned(2 * middle + 1, 2 * middle + 1);
    for (int row = 0; row < turned.height; ++row)
        for (int x = 0; x < turned.width; ++x) {
            const float right = float(x - middle), down = float(row - middle);
            const int fromX = picture.width / 2 + int(std::lround(right * cosine + down * sine));
            const int fromRow = picture.height / 2 + int(std::lround(down * cosine - right * sine));
            if (fromX >= 0 && fromX < picture.width && fromRow >= 0 && fromRow < picture.height)
                turned(x, row) = picture(fromX, fromRow);
        }

    const Extent drawn = ExtentOf(turned);
    const int side = std::max(drawn.Width(), drawn.Height());
    Bitmap square(side, side);
    for (int row = 0; row < drawn.Height(); ++row)
        std::copy_n(&turned(drawn.left, drawn.top + row), drawn.Width(),
                    &square((side - drawn.Width()) / 2, row + (side - drawn.Height()) / 2));
    return square;
}

/// The ellipse that a drawing is most like.
struct Ellipse
{
    float angle;      ///< Of its long axis' right end, in degrees upwards. Nothing is steeper than 90.
    float elongation; ///< So many times as long as broad.
};

Ellipse EllipseOf(const Bitmap& picture)
{
    double count = 0, x = 0, y = 0, xx = 0, yy = 0, xy = 0;
    for (int row = 0; row < picture.height; ++row)
        for (int column = 0; column < picture.width; ++column)
            if (IsDrawn(picture, column, row)) {
                ++count, x += column, y -= row;
                xx += double(column) * column, yy += double(row) * row, xy -= double(column) * row;
            }
    if (count == 0)
        return {0, 1};
    xx -= x * x / count, yy -= y * y / count, xy -= x * y / count;
    const double mean = (xx + yy) / 2, difference = std::hypot((xx - yy) / 2, xy);
    return {float(std::atan2(2 * xy, xx - yy) / 2) / kRadiansPerDegree,
            float(std::sqrt((mean + difference) / (mean - difference)))};
}

/// An aeroplane seen from above, with wings as wide as it is long, points up by its narrow nose.
bool HasNoseAbove(const Bitmap& picture)
{
    const Extent all = ExtentOf(picture), nose = ExtentOf(picture, all.top, all.top + all.Height() / 4);
    return float(nose.Width()) < kNarrowNose * float(all.Width());
}

/// How well the drawing fits that of the pictures which is most like it: 1 for the same shape, about 0 for any other.
float LikenessTo(std::span<const Bitmap> lesson, const Bitmap& drawing)
{
    const auto contrastOf = [](const Bitmap& picture) {
        Shape shape = ShapeOf(picture);
        const float mean = std::reduce(shape.begin(), shape.end()) / float(shape.size());
        for (float& drawn : shape)
            drawn -= mean;
        return shape;
    };
    const auto product = [](const Shape& a, const Shape& b) {
        return std::inner_product(a.begin(), a.end(), b.begin(), 0.f);
    };
    const Shape drawn = contrastOf(drawing);
    float likeness = 0;
    for (const Bitmap& picture : lesson) {
        const Shape taught = contrastOf(picture);
        if (const float most = std::sqrt(product(drawn, drawn) * product(taught, taught)); most > 0)
            likeness = std::max(likeness, product(drawn, taught) / most);
    }
    return likeness;
}

/// None if it has no pole.
std::optional<Bitmap> WithoutPole(Bitmap flag)
{
    const Extent all = ExtentOf(flag);
    const auto isPole = [&](int row) {
        return float(ExtentOf(flag, row, row + 1).Width()) < kThinPole * float(all.Width());
    };
    int top = all.bottom;
    while (top > all.top && isPole(top - 1))
        --top;
    if (top == all.top || float(all.bottom - top) <= kLeastPole * float(all.Height()))
        return {};
    const Extent pole = ExtentOf(flag, top, top + 1);
    std::fill(&flag(0, top), flag.pixels.data() + flag.pixels.size(), Pixel{});
    const bool isPoleAtRight = pole.left + pole.right > all.left + all.right + all.Width() / 2;
    return isPoleAtRight ? Mirrored(flag) : flag;
}

/// The drawing as the story needs it; none if it is so already.
std::optional<Bitmap> Turned(const Bitmap& drawing, Turn turn, std::vector<Bitmap> lesson)
{
    if (turn == Turn::OffPole)
        return WithoutPole(drawing);
    auto [angle, elongation] = EllipseOf(drawing);
    if (std::abs(angle) < kLeaning)
        angle = 0;
    else if (std::abs(angle) > 90 - kLeaning)
        angle = 90;
    if (elongation < kLong && turn == Turn::Flying && HasNoseAbove(drawing))
        angle = 90, elongation = kLong;
    const bool mustLie = turn == Turn::Lying || turn == Turn::Flying;
    const bool isRight = mustLie ? angle == 0 : turn == Turn::Upright ? angle == 90 : angle != 90;
    if (elongation >= kLong && !isRight) {
        const float asDrawn = std::max(LikenessTo(lesson, drawing), LikenessTo(lesson, Mirrored(drawing)));
        const auto layDown = [](const Bitmap& picture) { return TurnedBy(90, picture); };
        if (turn == Turn::Upright)
            std::ranges::transform(lesson, lesson.begin(), layDown);
        // What points up is mostly the nose.
        Bitmap lying = TurnedBy(std::abs(angle), angle < 0 ? Mirrored(drawing) : drawing);
        if (LooksBack(lying, lesson))
            lying = Mirrored(lying);
        if (LikenessTo(lesson, Flipped(lying)) > LikenessTo(lesson, lying))
            lying = Flipped(lying);
        if (turn == Turn::Upright)
            return TurnedBy(-90, lying);
        if (mustLie || LikenessTo(lesson, lying) > asDrawn + kClearly) // A tall engine stays on its wheels.
            return lying;
    }
    return turn != Turn::Upright && LooksBack(drawing, lesson) ? std::optional(Mirrored(drawing)) : std::nullopt;
}

} // namespace

bool LooksBack(const Bitmap& drawing, std::span<const Bitmap> lesson)
{
    const auto fitOf = [&](float (*sideOf)(const Bitmap&), float least) {
        float side = 0;
        for (const Bitmap& picture : lesson)
            side += sideOf(picture) / float(lesson.size());
        return std::abs(side) > least ? std::copysign(1.f, side) * sideOf(drawing) : 0;
    };
    // A shoe and an aeroplane rise behind. Of a car or an engine that says little: it may be the cab or the funnel.
    const float fit =
        FitOfBroadParts(drawing, lesson) + fitOf(RisingSideOf, kRisesOnOneSide) + fitOf(WaistSideOf, kOnOneSide);
    return fit < -kOnOneSide;
}

std::string TurnDrawing(const std::string& drawing, Turn turn, const std::vector<std::string>& lesson)
try {
    const auto load = [](const std::string& path) { return DecodePicture(ReadFile(path)); };
    std::vector<Bitmap> pictures(lesson.size());
    std::ranges::transform(lesson, pictures.begin(), load);
    const std::optional<Bitmap> picture = Turned(load(drawing), turn, pictures);
    if (!picture)
        return drawing;
    const std::string turned = drawing.substr(0, drawing.rfind('.')) + "_turned.png";
    WriteFile(turned, EncodePng(*picture));
    return turned;
} catch (const Failure& failure) {
    Log::W("\"{}\" stays as it was drawn: {}", drawing, failure.what());
    return drawing;
}

} // namespace Zelto::Draw
