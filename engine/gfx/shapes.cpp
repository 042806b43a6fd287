/*
 * Draws sliced pictures, rounded rectangles and thick lines as textured triangles and quads handed
 * to a Painter, and makes the chequer for missing pictures. The round shapes share one soft-edged
 * disc texture, built at its first use: a rounded rectangle is that disc cut into slices, and a
 * line is a disc at each point with stretched strips of the disc's middle between them. Both widen
 * their geometry by the disc's margin first, so that the visible edge lands where the caller asked
 * for it.
 */
#include "engine/gfx/shapes.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

constexpr int kDiscSize = 256;
constexpr Pixel kStandInColors[] = {{255, 60, 200, 200}, {70, 20, 90, 200}};
constexpr int kStandInSize = 64, kStandInSquare = 16;

/// Every round edge is cut from this disc. The margin lets its edge fade out in the smaller mipmaps too.
constexpr float kDiscRadius = kDiscSize * 3 / 8;
// Half the texture over the radius of the disc in it: 128 / 96 = 1.33. A shape of radius 30
// therefore has to reach 40 from its centre for its visible edge to lie at 30.
constexpr float kDiscMargin = kDiscSize / 2 / kDiscRadius;

Texture* Disc()
{
    static Texture disc = [] {
        Bitmap bitmap(kDiscSize, kDiscSize);
        for (int y = 0; y < kDiscSize; ++y)
            for (int x = 0; x < kDiscSize; ++x) {
                const float fromCentre = Length(Vec2{x + 0.5f - kDiscSize / 2, y + 0.5f - kDiscSize / 2});
                // The coverage falls from 1 at 95.5 pixels from the centre to 0 at 96.5, so the
                // edge is one pixel soft.
                bitmap(x, y) = ToPixel(Color{}.WithAlpha(kDiscRadius + 0.5f - fromCentre));
            }
        return Texture(std::move(bitmap));
    }();
    return &disc;
}

/// The four lines that cut one axis into its three slices.
std::array<float, 4> SliceLines(float from, float to, float first, float last)
{
    // The sign of the fit carries mirrored axes: from 10 to 0 with borders of 2 and 3 the lines
    // are 10, 8, 3, 0. Borders wider than the axis shrink in proportion: 8 and 12 between 0 and 10
    // are halved, which gives 0, 4, 4, 10 and an empty middle.
    const float fit = first + last > std::abs(to - from) ? (to - from) / (first + last) : std::copysign(1.f, to - from);
    return {from, from + first * fit, to - last * fit, to};
}

} // namespace

void DrawSliced(Painter& painter, Texture* texture, const Affine& place, const Rect& rect, const Rect& uv,
                Borders borders, Borders uvBorders, Color color)
{
    const auto xs = SliceLines(rect.min.x, rect.max.x, borders.left, borders.right);
    const auto ys = SliceLines(rect.min.y, rect.max.y, borders.bottom, borders.top);
    const auto us = SliceLines(uv.min.x, uv.max.x, uvBorders.left, uvBorders.right);
    const auto vs = SliceLines(uv.min.y, uv.max.y, uvBorders.bottom, uvBorders.top);

    // One mesh, so that neighbours share their corners to the bit and no seam opens.
    Vertex vertices[16];
    int indices[9 * 6], *next = indices;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) {
            const int at = row * 4 + column;
            vertices[at] = {{xs[column], ys[row]}, {us[column], vs[row]}};
            // A row has four vertices, so at + 4 is the same column in the next row. The last row
            // and column only close cells and start none.
            if (row < 3 && column < 3)
                next = std::ranges::copy(std::array{at, at + 1, at + 5, at, at + 5, at + 4}, next).out;
        }
    painter.Triangles(texture, place, vertices, indices, color);
}

void DrawRoundedRect(Painter& painter, const Affine& place, const Rect& rect, float radius, Color color)
{
    const Vec2 half{std::abs(rect.Size().x) / 2, std::abs(rect.Size().y) / 2};
    radius = std::min({radius, half.x, half.y});
    if (!(radius > 0))
        return painter.Quad(nullptr, place, rect, kWholeTexture, color);

    // For a rectangle of 100 x 40 and a radius of 30, the radius is cut to 20, the corner slices
    // become 26.7 wide and the reach is 56.7 x 26.7.
    const float corner = radius * kDiscMargin;
    const Vec2 reach = half + Vec2{corner - radius, corner - radius};
    DrawSliced(painter, Disc(), place, {rect.Center() - reach, rect.Center() + reach}, kWholeTexture,
               {corner, corner, corner, corner}, {0.5f, 0.5f, 0.5f, 0.5f}, color);
}

void DrawLine(Painter& painter, const Affine& place, std::span<const Vec2> points, float width, Color color)
{
    const float reach = width / 2 * kDiscMargin;
    for (size_t at = 0; at < points.size(); ++at) {
        const Vec2 point = points[at];
        painter.Quad(Disc(), place, {point - Vec2{reach, reach}, point + Vec2{reach, reach}}, kWholeTexture, color);

        // The last point gets no strip, and a repeated point gives a length of 0, which must not
        // divide the normal below.
        const Vec2 way = at + 1 < points.size() ? points[at + 1] - point : Vec2{};
        if (const float length = Length(way); length > 0)
            painter.Quad(Disc(), place * Affine{way, Vec2{-way.y, way.x} / length, point}, {{0, -reach}, {1, reach}},
                         {{0.5f, 0}, {0.5f, 1}}, color);
    }
}

const Bitmap& StandInBitmap()
{
    static const Bitmap chequer = [] {
        Bitmap bitmap(kStandInSize, kStandInSize);
        for (int y = 0; y < kStandInSize; ++y)
            for (int x = 0; x < kStandInSize; ++x)
                bitmap(x, y) = kStandInColors[(x / kStandInSquare + y / kStandInSquare) % 2];
        return bitmap;
    }();
    return chequer;
}

} // namespace engine
