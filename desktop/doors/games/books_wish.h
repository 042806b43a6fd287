#pragma once

#include <optional>

#include "desktop/doors/games/game.h"
#include "games/frame/level/base_game_scene.h"

namespace desk {

/// Opening the book, unless that page lies on the table.
std::optional<Wish> WishForPage(const std::string& book, const std::string& page);

/// What the dialogs want that all games of the picture books share: the page check, the task guide, a plot, the
/// result's button. A game's own function asks this first.
std::optional<Wish> WishOfBookDialogs(const Zelto::BaseGameScene& game);

} // namespace desk
