/*
 * Derives the pack's save type from the shared one and names it.
 */
#pragma once

#include "games/frame/drawing/drawing_save.h"

namespace Zelto::DrawRENK {

struct GameSave : Draw::DrawingSaveable<GameSave>
{
    static constexpr char NAME[] = "drawRENK.save";
};

} // namespace Zelto::DrawRENK
