#pragma once

#include "engine/assets/pictures.h"
#include "engine/gfx/painter.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Mesh
{
    std::vector<Vertex> vertices;
    std::vector<int> triangles; ///< Three places in `vertices` each.
};

/// Triangles in the object's own plane, whatever its rectangle. They show the texture, or else the plain colour.
class MeshGraphic final : public Graphic
{
public:
    TexturePtr texture;
    FIELDS_AFTER(Graphic, texture)

    /// Replaces the former mesh, which stays in the picture for as long as the camera above clears only depth.
    void SetMesh(Mesh mesh);

    void Draw(Painter& painter, const Placed& placed) override;

private:
    void OnFrame() override;
    bool AddsUp() const;

    /// The present one last. Kept as meshes and not as pixels, so that frames that are never drawn count too.
    std::vector<Mesh> mMeshes;
};

/// A line through points of the object's own plane, with round ends and joints.
class PolyLine final : public Graphic
{
public:
    std::vector<Vec2> points;
    float width = 10;
    FIELDS_AFTER(Graphic, points, width)

    void Draw(Painter& painter, const Placed& placed) override;
};

} // namespace engine
