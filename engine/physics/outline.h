#pragma once

#include "engine/base/math.h"

#include <vector>

namespace engine {

/// A polygon that does not cross itself or, without corners, a circle.
struct Outline
{
    std::vector<Vec2> corners;
    Vec2 center;
    float radius = 0;

    /// A circle stays one, and takes the larger of the two scales.
    Outline Moved(const Affine& transform) const;
    Rect Bounds() const;
    bool Contains(Vec2 point) const;
    /// Whether no measure differs by more than that.
    bool IsLike(const Outline& other, float tolerance) const;
    /// The same area in pieces of at most four corners, none of which has a dent.
    std::vector<Outline> ConvexPieces() const;
};

} // namespace engine
