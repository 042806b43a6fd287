#pragma once

#include <span>

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// How a story needs a drawing, whichever way round or aslant the child has drawn it.
enum class Turn
{
    AsDrawn,
    HeadLeft, ///< For an animal that runs there.
    HeadRight,
    Ahead,   ///< Looks where the lesson's pictures look, and gets off its tail. For what moves, and may well be tall.
    Lying,   ///< The same, but whatever is long lies down, its nose ahead.
    Flying,  ///< Also what rises to a narrow nose, as an aeroplane seen from above.
    Upright, ///< The lesson's way up, and whatever is long stands. For what flies off, leans on a wall or has a handle.
    OffPole  ///< A flag, without the pole that was drawn below it. The side that hung on it is at the left.
};

/// Whether the drawing fits the lesson's pictures clearly better when mirrored. What has no front never does.
bool LooksBack(const Bitmap& drawing, std::span<const Bitmap> lesson);

/// The drawing's file, or a turned copy beside it. Paths of pictures; for a worker thread.
std::string TurnDrawing(const std::string& drawing, Turn turn, const std::vector<std::string>& lesson);

} // namespace Zelto::Draw
