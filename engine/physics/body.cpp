/*
 * Keeps the Simulation's list to the shown bodies; one that is hidden loses its speed.
 */
#include "engine/physics/body.h"

#include "engine/physics/simulation.h"

namespace engine {

COMPONENT(Body);

void Body::OnShown()
{
    Simulation::Get().bodies.push_back(this);
}

void Body::OnHidden()
{
    std::erase(Simulation::Get().bodies, Ref<Body>(this));
    Halt();
}

} // namespace engine
