#include "games/frame/drawing/turned_drawing.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "games/frame/drawing/drawn_face.h"
#include "games/frame/drawing/drawn_shape.h"
#include "games/frame/drawing/main_part.h"

namespace Zelto::Draw {
namespace {

constexpr int kGrid = 32;
constexpr float kRising = 0.6f;                        ///< So much does it count on which side something rises.
constexpr int kBroad = kGrid * 9 / 32;                 ///< A cab or a hull; not a funnel, a mast or a beak.
constexpr float kLess = 0.98f, kMuchLess = 0.7f;       ///< Of how the drawing differs from the lesson.
constexpr float kLopsided = 0.05f;                     ///< What differs less from its own mirror image has no front.
constexpr float kLong = 1.25f;                         ///< So many times as long as broad.
constexpr float kAtRight = 0.6f;                       ///< A head; between that and the middle it looks at us.
constexpr float kNarrowNose = 0.35f;                   ///< Of the whole breadth.
constexpr float kLeaning = 18;                         ///< In degrees. What leans less lies, or stands.
constexpr float kThinPole = 0.25f, kLeastPole = 0.25f; ///< Of the drawing's width and height.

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

/// An aeroplane seen from above, with wings as wide as it is long, points up by its narrow nose. If a wing is above,
/// its other one is below.
bool HasNoseAbove(const Bitmap& picture)
{
    const auto likenessTo = [shape = ShapeOf(picture)](const Bitmap& other) {
        return std::transform_reduce(shape.begin(), shape.end(), ShapeOf(other).begin(), 0.f);
    };
    const Extent all = ExtentOf(picture), nose = ExtentOf(picture, all.top, all.top + all.Height() / 4);
    return float(nose.Width()) < kNarrowNose * float(all.Width()) &&
           likenessTo(Mirrored(picture)) >= likenessTo(Flipped(picture));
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

/// From that of the pictures which is most like it: 0 for the same shape, about 1 for any other.
float DifferenceFrom(std::span<const Bitmap> lesson, const Bitmap& drawing)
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
    const float side = RisingSideOf(drawing);
    float least = 1;
    for (const Bitmap& picture : lesson) {
        const Shape taught = contrastOf(picture);
        // A funnel or a tail fin is small, but tells front from back.
        if (const float most = std::sqrt(product(drawn, drawn) * product(taught, taught)); most > 0)
            least = std::min(least, (1 - product(drawn, taught) / most) * (1 - kRising * side * RisingSideOf(picture)));
    }
    return least;
}

/// A way to put a drawing: turned clockwise, then mirrored, then flipped.
struct Way
{
    float degrees = 0;
    bool isMirrored = false, isFlipped = false;
};

Bitmap Put(const Bitmap& drawing, Way way)
{
    Bitmap put = way.degrees != 0 ? TurnedBy(way.degrees, drawing) : drawing;
    if (way.isMirrored)
        put = Mirrored(put);
    return way.isFlipped ? Flipped(put) : put;
}

/// The one in which the drawing differs least from the lesson; the first, unless that is less than this share of its
/// own difference.
Way MostAlike(std::span<const Bitmap> lesson, const Bitmap& drawing, std::span<const Way> ways, float share)
{
    Way best = ways[0];
    float least = DifferenceFrom(lesson, Put(drawing, best)) * share;
    for (const Way way : ways.subspan(1))
        if (const float difference = DifferenceFrom(lesson, Put(drawing, way)); difference < least)
            best = way, least = difference;
    return best;
}

std::array<Way, 4> AllWaysRound(Way way)
{
    const auto [degrees, isMirrored, isFlipped] = way;
    return {
        way, {degrees, !isMirrored, isFlipped}, {degrees, isMirrored, !isFlipped}, {degrees, !isMirrored, !isFlipped}};
}

/// None if it has no pole. What was drawn beside that goes with it.
std::optional<Bitmap> WithoutPole(Bitmap flag, const Bitmap& mainPart)
{
    const Extent all = ExtentOf(mainPart);
    const auto isPole = [&](int row) {
        return float(ExtentOf(mainPart, row, row + 1).Width()) < kThinPole * float(all.Width());
    };
    int top = all.bottom;
    while (top > all.top && isPole(top - 1))
        --top;
    if (top == all.top || float(all.bottom - top) <= kLeastPole * float(all.Height()))
        return {};
    const Extent pole = ExtentOf(mainPart, top, top + 1);
    std::fill(&flag(0, top), flag.pixels.data() + flag.pixels.size(), Pixel{});
    const bool isPoleAtRight = pole.left + pole.right > all.left + all.right + all.Width() / 2;
    return isPoleAtRight ? Mirrored(flag) : flag;
}

/// How the story needs a drawing of which this is the main part.
Way WayFor(const Bitmap& drawing, Turn turn, std::span<const Bitmap> lesson)
{
    if (turn == Turn::HeadLeft || turn == Turn::HeadRight) {
        const std::optional<FacePlace> face = PlaceForFace(TurnedBy(0, drawing));
        const float side = face ? face->middle.x : 0.5f;
        return {.isMirrored = turn == Turn::HeadLeft ? side > kAtRight : side < 1 - kAtRight};
    }
    const auto isSlanting = [](const Ellipse& ellipse) {
        return std::abs(ellipse.angle) >= kLeaning && std::abs(ellipse.angle) <= 90 - kLeaning;
    };
    auto [angle, elongation] = EllipseOf(drawing);
    if (isSlanting({angle, elongation}))
        if (const Ellipse thick = EllipseOf(ThickPartOf(drawing)); !isSlanting(thick) && thick.elongation > kLong)
            angle = thick.angle; // It only seems so, as a sun touches it.
    if (!isSlanting({angle, elongation}))
        angle = std::abs(angle) < kLeaning ? 0 : 90;
    if (elongation < kLong && turn == Turn::Flying && HasNoseAbove(drawing))
        angle = 90, elongation = kLong;
    const bool mustStand = turn == Turn::Upright, mustLie = turn == Turn::Lying || turn == Turn::Flying;
    const bool isRight = angle == (mustStand ? 90 : 0);

    const Way asDrawn = mustStand ? MostAlike(lesson, drawing, AllWaysRound({}), kMuchLess)
                                  : Way{.isMirrored = LooksBack(drawing, lesson)};
    if (elongation < kLong || isRight)
        return asDrawn;
    // What points up is mostly the nose.
    const float toStand = angle < 0 ? 90 : -90;
    const Way turned =
        MostAlike(lesson, drawing, AllWaysRound({angle + (mustStand ? toStand : 0), angle < 0}), kMuchLess);
    // A tall engine stays on its wheels.
    return mustStand || mustLie ? turned : MostAlike(lesson, drawing, std::array{asDrawn, turned}, kMuchLess);
}

/// The drawing as the story needs it.
Bitmap Turned(const Bitmap& drawing, Turn turn, std::span<const Bitmap> lesson)
{
    const Bitmap mainPart = MainPartOf(drawing);
    if (turn == Turn::OffPole)
        return WithoutPole(drawing, mainPart).value_or(drawing);
    return Put(drawing, WayFor(mainPart, turn, lesson));
}

} // namespace

bool LooksBack(const Bitmap& drawing, std::span<const Bitmap> lesson)
{
    // A saucer or a bus that is the same from both sides tells nothing.
    std::vector<Bitmap> withFront;
    std::ranges::copy_if(lesson, std::back_inserter(withFront), [](const Bitmap& picture) {
        return DifferenceFrom(std::span(&picture, 1), Mirrored(picture)) > kLopsided;
    });
    if (withFront.empty())
        return false;
    // A wagon, a loading bed or a tail may be longer than in the lesson, so more and more of what is behind is left
    // out.
    const auto differenceAhead = [&](Bitmap ahead) {
        const Extent all = ExtentOf(ahead);
        float least = DifferenceFrom(withFront, ahead);
        for (const float behind : {0.2f, 0.4f, 0.6f}) {
            for (int row = 0; row < ahead.height; ++row)
                std::fill_n(&ahead(0, row), all.left + int(behind * float(all.Width())), Pixel{});
            least = std::min(least, DifferenceFrom(withFront, ahead));
        }
        return least;
    };
    return differenceAhead(Mirrored(drawing)) < kLess * differenceAhead(drawing);
}

std::string TurnDrawing(const std::string& drawing, Turn turn, const std::vector<std::string>& lesson)
try {
    const auto load = [](const std::string& path) { return DecodePicture(ReadFile(path)); };
    std::vector<Bitmap> pictures(lesson.size());
    std::ranges::transform(lesson, pictures.begin(), load);
    const Bitmap original = load(drawing), picture = Turned(original, turn, pictures);
    if (picture.pixels == original.pixels)
        return drawing;
    const std::string turned = drawing.substr(0, drawing.rfind('.')) + "_turned.png";
    WriteFile(turned, EncodePng(picture));
    return turned;
} catch (const Failure& failure) {
    Log::W("\"{}\" stays as it was drawn: {}", drawing, failure.what());
    return drawing;
}

} // namespace Zelto::Draw
