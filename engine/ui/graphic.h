#pragma once

#include "engine/scene/component.h"

namespace engine {

class Painter;

/// Where the walk down the tree has found an object.
struct Placed
{
    Affine toWorld;
    Rect rect; ///< The object's LocalRect().
};

/// A component that shows something. An object has at most one; it is drawn below the object's children.
class Graphic : public Component
{
public:
    Color color;
    /// Whether a touch inside its rectangle ends here, even where nothing is to be seen.
    bool takesTouches = true;
    FIELDS(color, takesTouches)

    void SetAlpha(float alpha) { color.a = alpha; }

    virtual void Draw(Painter& painter, const Placed& placed) = 0;
};

/// A component that lets its object's children show, and be touched, only inside some shape.
class Clip : public Component
{
public:
    virtual bool Lets(Vec2 localPoint) const { return object().LocalRect().Contains(localPoint); }

    /// Whether the object's own graphic only gives the shape.
    virtual bool HidesGraphic() const { return false; }
    virtual void DrawInside(Painter& painter, const Placed& placed, const std::function<void()>& children) = 0;
};

} // namespace engine
