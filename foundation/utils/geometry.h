#pragma once

#include <string>

#include "engine/base/fields.h"
#include "engine/base/math.h"

namespace Varnoki::Graphics {

struct Point2f
{
    float x = 0, y = 0;
    FIELDS(x, y)

    std::string ToString() const;
    bool operator==(const Point2f&) const = default;
};

/// y grows downwards.
struct Rect2f
{
    float left = 0, top = 0, right = 0, bottom = 0;
    FIELDS(left, top, right, bottom)

    float Width() const { return right - left; }
    float Height() const { return bottom - top; }
    float CenterX() const { return (left + right) * 0.5f; }
    float CenterY() const { return (top + bottom) * 0.5f; }

    std::string ToString() const;
    bool operator==(const Rect2f&) const = default;
};

} // namespace Varnoki::Graphics

namespace Varnoki::Utils::Maths {

using Graphics::Point2f;

float Distance(Point2f p1, Point2f p2);
/// From p to the segment between p1 and p2.
float Distance(Point2f p, Point2f p1, Point2f p2);
/// Where the line through p1 and p2 crosses the one through p3 and p4; not finite when they are parallel.
Point2f CrossPoint(Point2f p1, Point2f p2, Point2f p3, Point2f p4);
/// Above 0 when b turns anticlockwise from a, with y upwards.
inline float CrossProduct(engine::Vec2 a, engine::Vec2 b)
{
    return a.x * b.y - a.y * b.x;
}

} // namespace Varnoki::Utils::Maths

namespace Zelto {
using Varnoki::Graphics::Point2f;
using Varnoki::Graphics::Rect2f;
namespace Maths = Varnoki::Utils::Maths;
} // namespace Zelto
