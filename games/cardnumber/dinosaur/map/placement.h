#pragma once

#include "games/cardnumber/dinosaur/data/game_save.h"

namespace Zelto::CardNumber {

constexpr int kMapSpots = 12;

struct PlacedDinosaur
{
    int spot, id;
};

/// Four to six dinosaurs for the map, none on `freeSpot` and none more than twice. The first is the next to be
/// rescued; the last three kinds come only when all before them are free.
std::vector<PlacedDinosaur> DrawPlacement(const GameSave& save, int freeSpot);

} // namespace Zelto::CardNumber
