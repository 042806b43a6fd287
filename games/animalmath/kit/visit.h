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

/// Its child or adult form, by the saved count.
Ref<Template> Figure();

/// Counts a visit that has earned a heart. The first of a period also stamps the time, by which it gets hungry again.
void FeedFullRecord();

} // namespace AnimalMath::Visit
