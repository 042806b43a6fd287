#include "engine/ui/mesh_graphic.h"

#include "engine/gfx/shapes.h"

namespace engine {

COMPONENT(MeshGraphic);
COMPONENT(PolyLine);

void MeshGraphic::Draw(Painter& painter, const Placed& placed)
{
    painter.Triangles(texture.get(), placed.toWorld, mesh.vertices, mesh.triangles, color);
}

void PolyLine::Draw(Painter& painter, const Placed& placed)
{
    DrawLine(painter, placed.toWorld, points, width, color);
}

} // namespace engine
