/*
 * Clips an object's children, by its rectangle or by the shape of its own graphic.
 */
#include "engine/ui/mask.h"

#include "engine/gfx/painter.h"

namespace engine {

COMPONENT(RectMask);
COMPONENT(Mask);

void RectMask::DrawInside(Painter& painter, const Placed& placed, const std::function<void()>& children)
{
    painter.Clip(placed.toWorld, placed.rect, children);
}

void Mask::DrawInside(Painter& painter, const Placed& placed, const std::function<void()>& children)
{
    Graphic* shape = object().graphic();
    // The graphic is drawn here as the shape even if HidesGraphic keeps it from showing. Without
    // an enabled one, the rectangle clips.
    if (shape && shape->IsEnabled())
        painter.ClipToShape(
            placed.toWorld, placed.rect, [&] { shape->Draw(painter, placed); }, children);
    else
        painter.Clip(placed.toWorld, placed.rect, children);
}

} // namespace engine
