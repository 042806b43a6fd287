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

/// The ids on each map, in the order in which they are to be rescued. So far there is only the first map.
constexpr int dragonsMap[][kDinosaurCount] = {
    {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11},
    {12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23},
    {24, 25, 26, 27, 28, 29, 1, 4, 7, 12, 15, 18},
};
constexpr int mapIndex = 0;

} // namespace Zelto::CardNumber::Common
