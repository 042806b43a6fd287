#pragma once

#include "engine/scene/component.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// The big plate on which the machine serves an addition, and from which the animal then eats it.
class AnimalMathEntityPlate final : public Component
{
public:
    /// Returns the pieces, those of food A first.
    std::vector<Ref<Object>> SetPlate(int foodAId, int foodBId, int foodACounts, int foodBCounts);
    void ClearPad();
};

/// Lets a food ride on a small plate that moves.
class AnimalMathFood final : public Component
{
public:
    /// From the plate to the food on it, in the world.
    static constexpr Vec3 kLift{0, 0.1f};

    void SetTargetPlate(Ref<Object> plate) { targetPlate = plate; }

private:
    void OnFrame() override;

    Ref<Object> targetPlate;
};

} // namespace AnimalMath
