#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// Where the animal's thought stands, in feeding and in addition: the anchored position of its lower left corner.
constexpr Vec2 kThoughtCorner{-47, 375};

/// A picture of a food in a grid, named "FoodA" or "FoodB" (portion 0 or 1) and its number.
Ref<Image> AddFoodItem(Ref<Object> grid, int food, int portion, int number);

} // namespace AnimalMath

namespace Plot::AnimalMath {

using namespace ::AnimalMath;

/// The thought that shows an addition: two heaps of food, in the one of three layouts that has room for them.
class AnimalMathEntityPad final : public Component
{
public:
    /// Returns the layout's number, from 1.
    int SetQuestionPad(int foodAId, int foodBId, int foodACounts, int foodBCounts, bool playAni);
    void ClearPad();
    /// Destroys the pad; in the feeding difficulty it shrinks first.
    void RetractPad();

    /// The glow of the layout that is shown.
    Ref<Image> Highlight() const { return curPad->Get<Image>("Image"); }

private:
    Ref<Object> curPad;
};

} // namespace Plot::AnimalMath

namespace AnimalMath {
using Plot::AnimalMath::AnimalMathEntityPad;
}
