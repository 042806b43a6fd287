#pragma once

#include "engine/physics/outline.h"
#include "engine/scene/component.h"

namespace engine {

/// A shape in its object's own plane, so it follows position, turn and scale. It belongs to the Body on the same
/// object; without one it stands firm, wherever code moves it. SetEnabled switches it.
class Collider : public Component
{
public:
    Vec2 offset;
    /// A trigger stops nothing, and only reports what is inside it.
    bool isTrigger = false;
    float friction = 0.4f;
    /// The share of its speed that a body keeps when it bounces off.
    float bounce = 0;
    FIELDS(offset, isTrigger, friction, bounce)

    /// After the transform, which takes the object's own plane somewhere.
    Outline OutlineIn(const Affine& plane) const { return Shape().Moved(plane * Affine{.origin = offset}); }

private:
    virtual Outline Shape() const = 0;
    void OnShown() final;
    void OnHidden() final;
};

class BoxCollider final : public Collider
{
public:
    /// The object's rectangle unless given.
    Vec2 size;
    FIELDS_AFTER(Collider, size)

private:
    Outline Shape() const override;
};

class CircleCollider final : public Collider
{
public:
    float radius = 50;
    FIELDS_AFTER(Collider, radius)

private:
    Outline Shape() const override { return {.radius = radius}; }
};

/// It may have dents, but must not cross itself.
class PolygonCollider final : public Collider
{
public:
    std::vector<Vec2> points;
    FIELDS_AFTER(Collider, points)

private:
    Outline Shape() const override { return {points}; }
};

} // namespace engine
