#pragma once

#include "games/animalmath/data/save_flags.h"

// What the zoo makes of the progress in the difficulty in force.

namespace AnimalMath {

/// Opens the first closed area, if each species of the one before it has been fed.
void CheckUnlockMap();

/// Whether a visit to this slot still counts. Some time after the first of its counted visits they are forgotten,
/// which lets the next one renew the slot's time stamp.
bool CheckFullFeed(int id);

struct AlbumCard
{
    enum Kind
    {
        Adult,
        WellFed
    };
    int species; ///< Counted within the area.
    Kind kind;
    bool operator==(const AlbumCard&) const = default;
};
/// Notes the cards that the area has earned since the last call, and gives them: first those for adults.
std::vector<AlbumCard> EarnCards(Area area);

} // namespace AnimalMath
