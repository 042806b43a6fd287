#pragma once

#include "engine/gfx/sprite.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// Opens a visit, and shows how its cards are laid.
class TitleCard final : public Component, private ZooWords
{
public:
    std::vector<SpritePtr> titleSprites;
    FIELDS(titleSprites)

    /// Leaves the card transparent.
    Routine PlayGameTips();
};

} // namespace AnimalMath
