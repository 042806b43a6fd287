#include "foundation/graphics/triangulator.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "foundation/utils/geometry.h"

namespace Varnoki {

using Utils::Maths::CrossProduct;

std::vector<int> Triangulator::Triangulate() const
{
    std::vector<int> ring(m_points.size()), triangles;
    std::iota(ring.begin(), ring.end(), 0);
    if (!IsAnticlockwise())
        std::ranges::reverse(ring);

    // Two rounds without an ear mean that there is none.
    size_t v = ring.size() - 1;
    for (size_t tries = 2 * ring.size(); ring.size() > 2 && tries > 0; --tries) {
        const auto wrapped = [&](size_t place) { return place < ring.size() ? place : 0; };
        const size_t u = wrapped(v);
        v = wrapped(u + 1);
        const size_t w = wrapped(v + 1);
        if (!IsEar(ring, u, v, w))
            continue;
        triangles.insert(triangles.end(), {ring[u], ring[v], ring[w]});
        ring.erase(ring.begin() + v);
        tries = 2 * ring.size() + 1;
    }
    std::ranges::reverse(triangles);
    return triangles;
}

bool Triangulator::IsAnticlockwise() const
{
    float doubleArea = 0;
    for (size_t at = 0; at < m_points.size(); ++at)
        doubleArea += CrossProduct(m_points[at], m_points[(at + 1) % m_points.size()]);
    return doubleArea > 0;
}

bool Triangulator::IsEar(const std::vector<int>& ring, size_t u, size_t v, size_t w) const
{
    const Vec2 a = m_points[ring[u]], b = m_points[ring[v]], c = m_points[ring[w]];
    if (CrossProduct(b - a, c - a) < std::numeric_limits<float>::denorm_min())
        return false;
    for (size_t k = 0; k < ring.size(); ++k) {
        const Vec2 p = m_points[ring[k]];
        if (k != u && k != v && k != w && CrossProduct(c - b, p - b) >= 0 && CrossProduct(a - c, p - c) >= 0 &&
            CrossProduct(b - a, p - a) >= 0)
            return false;
    }
    return true;
}

} // namespace Varnoki
