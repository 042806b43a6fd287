#include "games/animalmath/data/game_save.h"

namespace AnimalMath {

void SaveLevelData::CountNewCards()
{
    collectGetTimes = {};
    for (int slot = 0; slot < kSlotCount; ++slot)
        collectGetTimes[size_t(AreaOf(slot))] += animalCollect[slot] == 1 && animalCollectLast[slot] == 0;
}

std::shared_ptr<ISaveable> GameSave::GameSaveFactory::Create(const std::string& file)
{
    const auto save = std::static_pointer_cast<GameSave>(FreshSaveableFactory::Create(file));
    for (std::optional<SaveLevelData>* block : {&save->animalFeedSaveLevelData, &save->animalPlusSaveLevelData})
        if (*block)
            (*block)->CountNewCards();
    return save;
}

} // namespace AnimalMath
