#pragma once

#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {

/// A flag that the save holds once for each difficulty. Unless a difficulty is given, the one in force is meant.
struct SaveFlag
{
    bool (*getFeeding)();
    void (*setFeeding)();
    bool (*getAddition)();
    void (*setAddition)();

    bool IsSet() const { return IsSet(GameDataManager::instance.curGameLevel); }
    bool IsSet(GameLevel level) const { return level == GameLevel::Addition ? getAddition() : getFeeding(); }
    void Set() const { GameDataManager::instance.IsAddition() ? setAddition() : setFeeding(); }
    /// Sets it, and writes the save at once.
    void Store() const;
};

/// The child has followed the keeper from the map into the rainforest.
inline constexpr SaveFlag kFirstGuide{AnimalSave::GetSkipFeedFirstGuide, AnimalSave::FinishFeedFirstGuide,
                                      AnimalSave::GetSkipPlusFirstGuide, AnimalSave::FinishPlusFirstGuide};
/// The first visit to the area has been guided.
const SaveFlag& GuideFlag(Area area);
// Not for the rainforest, which is always open.
const SaveFlag& UnlockFlag(Area area);
/// The map has shown the area opening.
const SaveFlag& UnlockShownFlag(Area area);

} // namespace AnimalMath
