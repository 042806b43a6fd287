#pragma once

#include <array>

#include "engine/base/math.h"
#include "foundation/prelude.h"

namespace Zelto::CardNumber::Common {

constexpr int kDinosaurCount = 12;

struct Dinosaur
{
    const char *dragonName, *dragonPeriod, *dragonType;
    // How it stands under the pile: in its block, and free.
    float iceDragonScale;
    Vec2 iceDragonPos;
    float dragonScale;
    Vec2 dragonPos;
    const char* cry;        ///< The effect as it wakes.
    const char* dragonOpen; ///< Said when it is first seen under the pile.
    const char* dragonDesc;
};

/// By id, which is also the place of its record in the save and of its templates.
extern const std::array<Dinosaur, kDinosaurCount> kDinosaurs;

} // namespace Zelto::CardNumber::Common
