#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Lets its object fall, and be pushed about by way of its colliders. Each step goes on from where the object then
/// stands, so code may move, turn and scale it and its ancestors at any time.
class Body final : public Component
{
public:
    float mass = 1;
    /// Below 0 it rises.
    float gravityScale = 1;
    /// How fast speed and turning are lost, a second. These bring a pile to rest within a few seconds.
    float damping = 0.5f, turnDamping = 3;
    /// Off, nothing makes it turn.
    bool turns = true;
    Vec2 velocity;       ///< World units a second.
    float turnSpeed = 0; ///< Degrees a second, anticlockwise.
    FIELDS(mass, gravityScale, damping, turnDamping, turns, velocity, turnSpeed)

    float Speed() const { return Length(velocity); }

    // Freezing and sleep hold it in its place whatever pushes it, each until its own end. Its contacts go on.

    void Freeze() { mIsFrozen = true, Halt(); }
    void Release() { mIsFrozen = false; }
    bool IsFrozen() const { return mIsFrozen; }

    void Sleep() { mIsAsleep = true, Halt(); }
    void WakeUp() { mIsAsleep = false; }
    bool IsAsleep() const { return mIsAsleep; }

private:
    void OnShown() override;
    void OnHidden() override;
    void Halt() { velocity = {}, turnSpeed = 0; }

    bool mIsFrozen = false, mIsAsleep = false;
};

} // namespace engine
