#pragma once

#include <map>
#include <optional>

#include "desktop/doors/games/game.h"
#include "desktop/table/cards.h"

namespace desk {

// What must lie on the table before a game can ask; none if it does.

std::optional<Wish> WishForPage(const std::string& book, const std::string& page);
std::optional<Wish> WishForBoard(Board board);

/// The first sentence while nothing is drawn on the open page, then the second.
std::string WhileBlank(std::string sentence, std::string otherwise);

// Of each face so many cards are wanted. Others would be read with them.

bool LieOthersThan(std::map<std::string, int> faces);
/// The sentence, and how to get rid of others if they lie there.
std::string OnlyTheseCards(std::string sentence, const std::map<std::string, int>& faces);

} // namespace desk
