#pragma once

#include "engine/scene/template.h"
#include "games/animalmath/data/slots.h"

/// What both scenes of a visit ask about the animal that is being fed, in the difficulty in force.
namespace AnimalMath::Visit {

/// Whether the first-play guide of its area is still to be played.
bool IsGuideDue();
/// The same in a given difficulty.
bool IsGuideDue(GameLevel level);
void FinishGuide();

/// How many it has had in all its visits, by the save.
int Meals();
/// Its child or adult form after so many.
Ref<Template> Figure(int meals);

/// Keeps a right answer: the heart, and what it lets the animal grow. To be called before the child is told, as the app
/// may end at any moment.
void EarnHeart();

/// Counts a visit that has earned a heart. The first of a period also stamps the time, by which it gets hungry again.
void FeedFullRecord();

} // namespace AnimalMath::Visit
