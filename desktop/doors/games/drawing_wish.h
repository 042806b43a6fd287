#pragma once

#include "desktop/doors/games/game.h"
#include "desktop/table/shelf.h"

namespace desk {

/// In the middle of the page's drawing area. It has no face, because the games give it one.
Moves DrawBall(const Page& page);

} // namespace desk
