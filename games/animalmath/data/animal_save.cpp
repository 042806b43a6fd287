/*
 * Gives access to the two progress blocks of the current player's record, one for feeding and one
 * for addition, and keeps the difficulty in step between the record and GameDataManager. Load
 * fills in missing blocks and then applies the stored difficulty. Progress chooses its block by
 * the manager's difficulty and not by the record's, so it follows the player's choice only after
 * Load or SetGameLevel has run.
 */
#include "games/animalmath/data/animal_save.h"

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {
namespace {

SaveLevelData& Completed(std::optional<SaveLevelData>& block)
{
    // Both ways return a reference into the optional itself, so what callers change lands in the
    // record.
    return block ? *block : block.emplace();
}

} // namespace

COMPONENT(AnimalSave);

void AnimalSave::Load()
{
    GameSave::Register(); // No catalogue needs to have come yet, with which the pack's manager registers it.
    const std::shared_ptr<GameSave> record = GameSave::Read();
    Completed(record->animalPlusSaveLevelData);
    Completed(record->animalFeedSaveLevelData);
    // A player who has not chosen yet starts with feeding, and SetGameLevel writes that choice
    // into the record.
    SetGameLevel(record->AnimalGameLevel == GameLevel::Unchosen ? GameLevel::Feeding : record->AnimalGameLevel);
}

void AnimalSave::SetGameLevel(GameLevel hard)
{
    GameSave::Read()->AnimalGameLevel = hard;
    // The stored number may be anything, and stays; the games only ever see one of the two.
    GameDataManager::instance.curGameLevel = hard == GameLevel::Addition ? hard : GameLevel::Feeding;
}

SaveLevelData& AnimalSave::GetAnimalFeedSaveData()
{
    // Completed again on each access, because a login after Load may have brought a record without
    // this block.
    return Completed(GameSave::Read()->animalFeedSaveLevelData);
}

SaveLevelData& AnimalSave::GetAnimalPlusSaveData()
{
    return Completed(GameSave::Read()->animalPlusSaveLevelData);
}

SaveLevelData& AnimalSave::Progress()
{
    return GameDataManager::instance.IsAddition() ? GetAnimalPlusSaveData() : GetAnimalFeedSaveData();
}

void AnimalSave::SaveAnimalFeedData(int levelId, int count)
{
    At(GetAnimalFeedSaveData().animalFeedCount, levelId) = count;
}

void AnimalSave::SaveAnimalNumberFeedTimes(int levelId, int count)
{
    At(GetAnimalFeedSaveData().animalFeedTimes, levelId) = count;
}

void AnimalSave::SaveFullFeedCountData(int levelId, int count)
{
    At(GetAnimalFeedSaveData().animalFeedFullCounts, levelId) = count;
}

void AnimalSave::SaveFullFeedTimeStampData(int levelId, std::int64_t timeStamp)
{
    At(GetAnimalFeedSaveData().animalFeedTimeStamp, levelId) = timeStamp;
}

void AnimalSave::SaveAnimalPlusData(int levelId, int count)
{
    At(GetAnimalPlusSaveData().animalFeedCount, levelId) = count;
}

void AnimalSave::SaveAnimalPlusFeedTimes(int levelId, int count)
{
    At(GetAnimalPlusSaveData().animalFeedTimes, levelId) = count;
}

void AnimalSave::SavePlusFullFeedCountData(int levelId, int count)
{
    At(GetAnimalPlusSaveData().animalFeedFullCounts, levelId) = count;
}

void AnimalSave::SavePlusFullFeedTimeStampData(int levelId, std::int64_t timeStamp)
{
    At(GetAnimalPlusSaveData().animalFeedTimeStamp, levelId) = timeStamp;
}

} // namespace AnimalMath
