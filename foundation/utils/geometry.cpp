/*
 * Formats points and rectangles as text, and computes distances and line crossings by turning
 * points into vectors.
 */
#include "foundation/utils/geometry.h"

#include <fmt/core.h>

#include "foundation/prelude.h"

namespace Varnoki::Graphics {

std::string Point2f::ToString() const
{
    return fmt::format("({},{})", x, y);
}

std::string Rect2f::ToString() const
{
    return fmt::format("[({}, {}) ({}, {})]", left, top, right, bottom);
}

} // namespace Varnoki::Graphics

namespace Varnoki::Utils::Maths {
namespace {

Vec2 VectorOf(Point2f p)
{
    return {p.x, p.y};
}

float DotProduct(Vec2 a, Vec2 b)
{
    return a.x * b.x + a.y * b.y;
}

} // namespace

float Distance(Point2f p1, Point2f p2)
{
    return Length(VectorOf(p1) - VectorOf(p2));
}

float Distance(Point2f p, Point2f p1, Point2f p2)
{
    const Vec2 segment = VectorOf(p2) - VectorOf(p1), toPoint = VectorOf(p) - VectorOf(p1);
    const float along = DotProduct(segment, toPoint), squaredLength = DotProduct(segment, segment);
    // Also catches a segment of no length, where both products are 0, so the division below never
    // has a zero divisor.
    if (along <= 0)
        return Distance(p, p1);
    if (along >= squaredLength)
        return Distance(p, p2);
    // For (3,4) and the segment from (0,0) to (10,0), along is 30 of 100, the nearest point is
    // (3,0) and the distance 4.
    return Length(toPoint - segment * (along / squaredLength));
}

Point2f CrossPoint(Point2f p1, Point2f p2, Point2f p3, Point2f p4)
{
    const Vec2 u = VectorOf(p2) - VectorOf(p1), v = VectorOf(p4) - VectorOf(p3);
    // The lines (0,0)-(2,2) and (0,2)-(2,0) give u * -4 / -8, which is (1,1).
    const Vec2 point = (u * CrossProduct(VectorOf(p3), v) - v * CrossProduct(VectorOf(p1), u)) / CrossProduct(u, v);
    return {point.x, point.y};
}

} // namespace Varnoki::Utils::Maths
