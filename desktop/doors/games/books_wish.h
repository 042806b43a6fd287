#pragma once

#include "desktop/doors/games/table_wish.h"
#include "games/frame/level/base_game_scene.h"

namespace desk {

/// What the dialogs want that all games of the picture books share: the page check, the task guide, a plot, the
/// result's button. A game's own function asks this first.
std::optional<Wish> WishOfBookDialogs(const Zelto::BaseGameScene& game);

} // namespace desk
