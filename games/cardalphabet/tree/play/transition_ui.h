#pragma once

#include "engine/assets/pictures.h"
#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto::Card::Alphabet {

/// Keeps the look of a blank tile.
class TransitionUI final : public Component
{
public:
    SpritePtr spriteWhite;
    FIELDS(spriteWhite)

    SpritePtr GetSpeelWhite() const { return spriteWhite; }
};

} // namespace Zelto::Card::Alphabet
