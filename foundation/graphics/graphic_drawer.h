#pragma once

#include "engine/ui/graphic.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Marks points with squares that reach lineWidth to each side. No shipped scene has it.
class GraphicDrawer final : public Graphic
{
public:
    float lineWidth = 0;
    std::vector<Vec2> points;
    FIELDS_AFTER(Graphic, lineWidth, points)

    void Draw(Painter& painter, const Placed& placed) override;
};

} // namespace Zelto
