#pragma once

#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_data_manager.h"

// What the map and the areas read from the save, and write into it: always in the difficulty in force.

namespace AnimalMath {

/// A flag that the save holds once for each difficulty.
struct SaveFlag
{
    bool (*getFeeding)();
    void (*setFeeding)();
    bool (*getAddition)();
    void (*setAddition)();

    bool IsSet() const { return GameDataManager::instance.IsAddition() ? getAddition() : getFeeding(); }
    void Set() const { GameDataManager::instance.IsAddition() ? setAddition() : setFeeding(); }
    /// Sets it, and writes the save at once.
    void Store() const;
};

/// The child has followed the keeper from the map into the rainforest.
extern const SaveFlag kFirstGuide;
/// The area's first-visit guide is done.
const SaveFlag& GuideFlag(Area area);
// Not for the rainforest, which is always open.
const SaveFlag& UnlockFlag(Area area);
/// The map has shown the area opening.
const SaveFlag& UnlockShownFlag(Area area);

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
