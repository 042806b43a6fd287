#pragma once

#include "recognition/services/card_service.h"

/// How cards lie to each other, and which make a row.
namespace Zelto::CardRows {

using Card = CardService::Card;
using Cards = std::vector<Card>;

/// From the middle of one card to that of another, in cards: to the right, and down.
Vec2 Way(const Card& card, const Card& other);
/// About level, and close enough for one to follow the other in a row.
bool AreNeighbours(const Card& card, const Card& other);
/// Cards that are about level are a row, whatever gaps are left. The upper one comes first.
std::vector<Cards> RowsOf(const Cards& cards);

} // namespace Zelto::CardRows
