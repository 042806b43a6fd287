#include "foundation/graphics/polygon_drawer.h"

#include "engine/ui/camera.h"
#include "foundation/graphics/triangulator.h"

namespace Varnoki {

COMPONENT(PolygonDrawer);

void PolygonDrawer::OnCreated()
{
    mFilter = Get<MeshGraphic>();
}

void PolygonDrawer::Draw(const std::vector<Graphics::Point2f>& points)
{
    mVertices.clear();
    for (const auto& [x, y] : points)
        mVertices.push_back({x - 0.5f, (1 - y) - 0.5f});
    object().FindInAncestors<Camera>()->clears = Camera::Clears::Depth;

    Mesh mesh{.triangles = Triangulator(mVertices).Triangulate()};
    for (const Vec2 vertex : mVertices)
        mesh.vertices.push_back({vertex, vertex + Vec2{0.5f, 0.5f}});
    mFilter->SetMesh(std::move(mesh));
}

void PolygonDrawer::Clear()
{
    object().FindInAncestors<Camera>()->clears = Camera::Clears::Color;
}

} // namespace Varnoki
