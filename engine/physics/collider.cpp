/*
 * Keeps the Simulation's list to the shown colliders, and gives the box its corners.
 */
#include "engine/physics/collider.h"

#include "engine/physics/simulation.h"

namespace engine {

COMPONENT(BoxCollider);
COMPONENT(CircleCollider);
COMPONENT(PolygonCollider);

void Collider::OnShown()
{
    Simulation::Get().colliders.push_back(this);
}

void Collider::OnHidden()
{
    std::erase(Simulation::Get().colliders, Ref<Collider>(this));
}

Outline BoxCollider::Shape() const
{
    // A size of {40, 20} spans {-20, -10} to {20, 10}.
    const auto [min, max] = size == Vec2{} ? object().LocalRect() : Rect{-size / 2, size / 2};
    return {{min, {max.x, min.y}, max, {min.x, max.y}}};
}

} // namespace engine
