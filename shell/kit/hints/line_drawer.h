#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Lets the PolyLine of its object grow through a row of points.
class LineDrawer final : public Component
{
public:
    void Clear();

    /// To be started or awaited. It takes `timePerLine` seconds from point to point, and calls back with the tip in
    /// every frame. The tip may stop up to a frame's way short of the last point.
    Routine Draw(std::vector<Vec2> points, float timePerLine, Callback<Vec2> callback);

private:
    void OnCreated() override { Clear(); }
};

} // namespace Zelto
