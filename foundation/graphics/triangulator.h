#pragma once

#include <vector>

#include "engine/base/math.h"
#include "foundation/prelude.h"

namespace Varnoki {

/// Cuts a polygon into triangles by clipping ears.
class Triangulator
{
public:
    /// The corners in order, either way round.
    explicit Triangulator(std::vector<Vec2> points) : m_points(std::move(points)) {}

    /// Three places in the points for each triangle, clockwise. Of a polygon that crosses itself only a part.
    std::vector<int> Triangulate() const;

private:
    bool IsAnticlockwise() const;
    bool IsEar(const std::vector<int>& ring, size_t u, size_t v, size_t w) const;

    std::vector<Vec2> m_points;
};

} // namespace Varnoki
