/*
 * Geometry of polygons and circles, on which both the physics and the walk grid build. Most of it
 * rests on the sign of one determinant, which tells on which side of a line a point lies. Polygons
 * with dents are split by cutting off one corner after another until what is left is small and
 * without dents.
 */
#include "engine/physics/outline.h"

#include <algorithm>

namespace engine {
namespace {

/// Above 0 where the way from a over b to c bends to the left.
float Bend(Vec2 a, Vec2 b, Vec2 c)
{
    // The amount is twice the triangle's area: {0, 0}, {1, 0}, {1, 1} give 1.
    return Affine{b - a, c - a}.Determinant();
}

Outline CornerTriangle(const std::vector<Vec2>& corners, size_t place)
{
    // The size is added first because place is unsigned and 0 - 1 would wrap. Place 0 of 5 gives
    // corners 4, 0 and 1.
    return {{corners[(place + corners.size() - 1) % corners.size()], corners[place],
             corners[(place + 1) % corners.size()]}};
}

/// Of an anticlockwise polygon.
bool IsDent(const std::vector<Vec2>& corners, size_t place)
{
    const std::vector<Vec2> three = CornerTriangle(corners, place).corners;
    return Bend(three[0], three[1], three[2]) < 0;
}

bool CanBeCutOff(const std::vector<Vec2>& corners, size_t place)
{
    const std::vector<Vec2> three = CornerTriangle(corners, place).corners;
    // No other corner may lie in the triangle or on its edge, or the cut would run outside the
    // polygon. Corners at the same spot as one of the three do not count.
    return !IsDent(corners, place) && std::ranges::none_of(corners, [&](Vec2 other) {
        return !std::ranges::count(three, other) && Bend(three[0], three[1], other) >= 0 &&
               Bend(three[1], three[2], other) >= 0 && Bend(three[2], three[0], other) >= 0;
    });
}

} // namespace

Outline Outline::Moved(const Affine& transform) const
{
    Outline moved{corners, transform * center, radius * std::max(Length(transform.right), Length(transform.up))};
    for (Vec2& corner : moved.corners)
        corner = transform * corner;
    return moved;
}

Rect Outline::Bounds() const
{
    if (corners.empty())
        return {center - Vec2{radius, radius}, center + Vec2{radius, radius}};
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(corners, {}, &Vec2::y);
    return {{left.x, bottom.y}, {right.x, top.y}};
}

bool Outline::Contains(Vec2 point) const
{
    if (corners.empty())
        return Length(point - center) < radius;
    bool isInside = false;
    Vec2 from = corners.back();
    for (const Vec2 to : corners) {
        // Counts the edges that cross the point's height to its right; an odd number means inside.
        // Comparing with > on both ends counts a corner shared by two edges once.
        if ((from.y > point.y) != (to.y > point.y) && (Bend(from, to, point) > 0) == (to.y > from.y))
            isInside = !isInside;
        from = to;
    }
    return isInside;
}

bool Outline::IsLike(const Outline& other, float tolerance) const
{
    const auto isNear = [tolerance](Vec2 a, Vec2 b) { return Length(a - b) <= tolerance; };
    // Order matters: the same polygon begun at another corner is not alike.
    return std::abs(radius - other.radius) <= tolerance && isNear(center, other.center) &&
           std::ranges::equal(corners, other.corners, isNear);
}

std::vector<Outline> Outline::ConvexPieces() const
{
    std::vector<Vec2> rest = corners;
    float area = 0;
    // Twice the area, with its sign: below 0 the corners run clockwise, and the tests for dents
    // would be upside down.
    for (size_t i = 2; i < rest.size(); ++i)
        area += Bend(rest[0], rest[i - 1], rest[i]);
    if (area < 0)
        std::ranges::reverse(rest);

    const auto firstWhere = [&](auto holds) {
        size_t place = 0;
        while (place < rest.size() && !holds(rest, place))
            ++place;
        return place;
    };
    std::vector<Outline> pieces;
    // Six corners without a dent become two triangles and a piece of four. A circle skips the loop
    // and comes out whole.
    while (rest.size() > 4 || (rest.size() == 4 && firstWhere(IsDent) < 4)) {
        // Where none is found the remainder is 0, so a corner goes in each round and the loop
        // ends.
        const size_t place = firstWhere(CanBeCutOff) % rest.size(); // one that crosses itself may have none
        pieces.push_back(CornerTriangle(rest, place));
        rest.erase(rest.begin() + place);
    }
    pieces.push_back({std::move(rest), center, radius});
    return pieces;
}

} // namespace engine
