#pragma once

#include "desktop/doors/games/game.h"
#include "desktop/table/shelf.h"

namespace desk {

/// How a right answer begins. On paper nothing is rubbed out, so every third page is used: what was drawn there stays,
/// and a sibling has left this scribble, if any.
Moves TakePage(const Page& page, const std::string& scribble = "");

/// In the middle of the page's drawing area. It has no face, because the games give it one.
Moves DrawBall(const Page& page);

} // namespace desk
