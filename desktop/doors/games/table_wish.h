#pragma once

#include <optional>

#include "desktop/doors/games/game.h"
#include "desktop/table/cards.h"

namespace desk {

// What must lie on the table before a game can ask; none if it does.

std::optional<Wish> WishForPage(const std::string& book, const std::string& page);
std::optional<Wish> WishForBoard(Board board);

/// The first sentence while nothing is drawn on the open page, then the second.
std::string WhileBlank(std::string sentence, std::string otherwise);

/// The sentence, and how to get rid of the cards that lie there already: they would be read with the new ones.
std::string OnlyTheseCards(std::string sentence);

} // namespace desk
