#pragma once

#include "engine/physics/body.h"
#include "engine/physics/collider.h"

#include <box2d/box2d.h>

namespace engine {

/// An outline as the shapes that Box2D knows. Pieces too small to reckon with are left out.
std::vector<std::unique_ptr<b2Shape>> ShapesOf(const Outline& outline);

/// Moves the bodies. Objects and components hold all the truth; Box2D's world only mirrors them, step by step.
class Simulation
{
public:
    static Simulation& Get();

    /// The shown ones, in the order in which they were shown.
    std::vector<Ref<Body>> bodies;
    std::vector<Ref<Collider>> colliders;

    void Step(float seconds);

private:
    /// Of an object that has a body or solid colliders.
    struct Mirror
    {
        Ref<Object> object;
        b2Body* twin = nullptr;
        std::vector<Outline> outlines; ///< What its fixtures were made from.

        // Gathered anew in each step.
        Body* body = nullptr;
        std::vector<const Collider*> solids;
        float angleBefore = 0;
    };

    Simulation();
    Mirror& MirrorOf(Object& object);
    void Gather();
    static void TakePlacement(Mirror& mirror);
    static void TakeMotion(const Mirror& mirror);
    static void GiveBack(const Mirror& mirror);

    b2World mWorld;
    std::vector<Mirror> mMirrors;
};

} // namespace engine
