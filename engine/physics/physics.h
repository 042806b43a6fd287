#pragma once

#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace engine {

/// Tells what its object's colliders meet: once for each other object, in the physics step, before the per-frame steps.
///
///     ContactsOf(object()).onTouching.Add({this, &Block::OnTouching});
class Contacts final : public Component
{
public:
    /// Of solid colliders, one of which has a body. The second comes in every step, from the first on, also for bodies
    /// that rest, sleep or are frozen.
    Event<Ref<Object>> onTouched, onTouching;
    /// Where either is a trigger, with or without bodies. Both sides are told.
    Event<Ref<Object>> onEntered, onInside;
    /// Also when a collider has been switched off or removed. The other one is none if it was destroyed.
    Event<Ref<Object>> onLeft;
};

/// Adds the component if need be.
Contacts& ContactsOf(Object& object);

} // namespace engine

/// In world units. Every frame in which time moves has a step; a long one has several.
namespace engine::Physics {

/// Sent at the start of each step, with its seconds.
Event<float>& Stepping();

/// The first collider on the way, as things stand now; triggers count, and so does one in which the ray starts.
Ref<Collider> CastRay(Vec2 from, Vec2 direction, float length);

} // namespace engine::Physics
