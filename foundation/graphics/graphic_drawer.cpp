#include "foundation/graphics/graphic_drawer.h"

#include "engine/gfx/painter.h"

namespace Zelto {

COMPONENT(GraphicDrawer);

void GraphicDrawer::Draw(Painter& painter, const Placed& placed)
{
    const Vec2 reach{lineWidth, lineWidth};
    for (const Vec2 point : points)
        painter.Quad(nullptr, placed.toWorld, {point - reach, point + reach}, kWholeTexture, color);
}

} // namespace Zelto
