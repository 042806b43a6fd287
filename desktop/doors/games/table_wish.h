#pragma once

#include <optional>

#include "desktop/doors/games/game.h"
#include "desktop/table/cards.h"

namespace desk {

// What must lie on the table before a game can ask; none if it does.

std::optional<Wish> WishForPage(const std::string& book, const std::string& page);
std::optional<Wish> WishForBoard(Board board);

} // namespace desk
