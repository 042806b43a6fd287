#pragma once

#include "recognition/services/card_service.h"

/// How cards lie to each other, and which make a row.
namespace Zelto::CardRows {

using Card = CardService::Card;
using Cards = std::vector<Card>;

bool Has(const Cards& cards, const Card& card);
Cards Without(Cards cards, const Cards& others);

/// From the middle of one card to that of another, in cards: to the right, and down.
Vec2 Way(const Card& card, const Card& other);
bool Overlap(const Card& card, const Card& other);
/// Nobody would say that one lies below the other.
bool AreLevel(const Card& card, const Card& other);
/// Level, and close enough for one to follow the other in a row.
bool AreNeighbours(const Card& card, const Card& other);
/// Cards that are about level are a row, from left to right, whatever gaps are left. The upper row comes first.
std::vector<Cards> RowsOf(const Cards& cards);
/// The group with all cards that are joined to it, directly or through others.
Cards WithJoined(Cards group, Cards cards, bool (*areJoined)(const Card&, const Card&));
/// Each choice of one or more of these cards. None if there are too many.
std::vector<Cards> ChoicesOf(const Cards& cards);

} // namespace Zelto::CardRows
