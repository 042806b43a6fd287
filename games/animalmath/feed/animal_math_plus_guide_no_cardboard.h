#pragma once

#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The panel with which the guide to the addition machine asks for the board.
class AnimalMathPlusGuideNoCardboard final : public Component, private ZooWords
{
public:
    void Come();
    void Ask();
    void Leave();
};

} // namespace AnimalMath
