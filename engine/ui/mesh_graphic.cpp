/*
 * Draws triangles and lines in the object's plane, keeping former meshes while the camera above
 * clears only depth.
 */
#include "engine/ui/mesh_graphic.h"

#include "engine/gfx/shapes.h"
#include "engine/ui/camera.h"

namespace engine {

COMPONENT(MeshGraphic);
COMPONENT(PolyLine);

bool MeshGraphic::AddsUp() const
{
    const Ref<Camera> camera = object().FindInAncestors<Camera>();
    return camera && camera->clears == Camera::Clears::Depth;
}

void MeshGraphic::SetMesh(Mesh mesh)
{
    if (!AddsUp())
        mMeshes.clear();
    mMeshes.push_back(std::move(mesh));
}

void MeshGraphic::OnFrame()
{
    // The camera's setting or the parent may change without a new SetMesh, so the older meshes are
    // dropped here, all but the last.
    if (mMeshes.size() > 1 && !AddsUp())
        mMeshes.erase(mMeshes.begin(), mMeshes.end() - 1);
}

void MeshGraphic::Draw(Painter& painter, const Placed& placed)
{
    for (const Mesh& mesh : mMeshes)
        painter.Triangles(texture.get(), placed.toWorld, mesh.vertices, mesh.triangles, color);
}

void PolyLine::Draw(Painter& painter, const Placed& placed)
{
    DrawLine(painter, placed.toWorld, points, width, color);
}

} // namespace engine
