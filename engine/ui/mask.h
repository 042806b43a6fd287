#pragma once

#include "engine/ui/graphic.h"

namespace engine {

/// The object's children show only inside its rectangle.
class RectMask final : public Clip
{
public:
    void DrawInside(Painter& painter, const Placed& placed, const std::function<void()>& children) override;
};

/// The object's children show only as far as its own graphic is opaque. Dearer than a RectMask.
class Mask final : public Clip
{
public:
    /// Whether the graphic is also drawn, below the children.
    bool showsGraphic = true;
    FIELDS(showsGraphic)

    bool HidesGraphic() const override { return !showsGraphic; }
    void DrawInside(Painter& painter, const Placed& placed, const std::function<void()>& children) override;
};

} // namespace engine
