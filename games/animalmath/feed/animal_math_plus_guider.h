#pragma once

#include "games/animalmath/feed/animal_math_plus_guide_no_cardboard.h"

namespace AnimalMath {

/// The first three steps of the addition machine's guide, in the feeding scene: it waits for the board, shows the
/// animal's recipe and leads to the machine, where MachineGuide goes on. It removes itself where no such guide is due.
class AnimalMathPlusGuider final : public Component, private ZooWords
{
public:
    static inline Ref<AnimalMathPlusGuider> instance;

private:
    void OnCreated() override;
    Routine FindBoard();
    Routine SetGuideFoodTips();

    Ref<AnimalMathPlusGuideNoCardboard> mRequest;
};

} // namespace AnimalMath
