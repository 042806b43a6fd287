#pragma once

#include "engine/ui/mesh_graphic.h"
#include "foundation/prelude.h"
#include "foundation/utils/geometry.h"

namespace Varnoki {

/// Shows a part of a page: the object's mesh becomes a polygon, under a camera on whose picture the polygons add up.
class PolygonDrawer final : public Component
{
public:
    /// The corners in fractions of the page, y downwards. The page spans -0.5 to 0.5 of the object's plane.
    void Draw(const std::vector<Graphics::Point2f>& points);
    /// Lets the camera wipe its picture again.
    void Clear();

private:
    void OnCreated() override;

    Ref<MeshGraphic> mFilter;
    std::vector<Vec2> mVertices;
};

} // namespace Varnoki
