#include "games/animalmath/kit/visit.h"

#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath::Visit {
namespace {

using GuideFlag = int GameSave::*;

// By area. Feeding in the desert is played as in the grassland, and has no guide.
constexpr GuideFlag kFeedingGuides[] = {&GameSave::SkipRainforestFeedGuide, &GameSave::SkipGrasslandFeedGuide, nullptr};
constexpr GuideFlag kAdditionGuides[] = {&GameSave::SkipRainforestGuide, &GameSave::SkipGrasslandGuide,
                                         &GameSave::SkipDesertGuide};

GuideFlag FlagOfGuide(GameLevel level)
{
    const Area area = AreaOf(GameDataManager::instance.curLevel);
    return (level == GameLevel::Addition ? kAdditionGuides : kFeedingGuides)[int(area)];
}

} // namespace

bool IsGuideDue()
{
    return IsGuideDue(GameDataManager::instance.curGameLevel);
}

bool IsGuideDue(GameLevel level)
{
    const GuideFlag flag = FlagOfGuide(level);
    return flag && *GameSave::Read().*flag != 1;
}

void FinishGuide()
{
    if (const GuideFlag flag = FlagOfGuide(GameDataManager::instance.curGameLevel)) {
        *GameSave::Read().*flag = 1;
        GameDataManager::instance.isNeedPlayGuideEnd = true;
    }
}

Ref<Template> Figure()
{
    const GameDataManager& game = GameDataManager::instance;
    const int feedCount = At(AnimalSave::Progress().animalFeedCount, game.curLevel);
    return Growth().IsChild(feedCount) ? game.childAnimalObj : game.oldAnimalObj;
}

void FeedFullRecord()
{
    const bool isAddition = GameDataManager::instance.IsAddition();
    const auto saveCount = isAddition ? AnimalSave::SavePlusFullFeedCountData : AnimalSave::SaveFullFeedCountData;
    const auto saveTime =
        isAddition ? AnimalSave::SavePlusFullFeedTimeStampData : AnimalSave::SaveFullFeedTimeStampData;
    const int slot = GameDataManager::instance.curLevel;
    const int visits = At(AnimalSave::Progress().animalFeedFullCounts, slot);
    saveCount(slot, visits + 1);
    if (visits == 0)
        saveTime(slot, AnimalMathTools::GetTimeStamp());
}

void LeaveFor(std::string_view scene)
{
    GameTmpDataManager::instance.mCurTransferType = "LoadSceneNoLeave";
    GameSceneManager::TransferTo(scene);
}

} // namespace AnimalMath::Visit
