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

GuideFlag FlagOfGuide()
{
    const GameDataManager& game = GameDataManager::instance;
    return (game.IsAddition() ? kAdditionGuides : kFeedingGuides)[int(AreaOf(game.curLevel))];
}

} // namespace

bool IsGuideDue()
{
    return FlagOfGuide() && *GameSave::Read().*FlagOfGuide() != 1;
}

void FinishGuide()
{
    if (FlagOfGuide()) {
        *GameSave::Read().*FlagOfGuide() = 1;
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
    SaveLevelData& progress = AnimalSave::Progress();
    const int slot = GameDataManager::instance.curLevel;
    if (At(progress.animalFeedFullCounts, slot)++ == 0)
        progress.animalFeedTimeStamp[slot] = AnimalMathTools::GetTimeStamp();
}

void LeaveFor(std::string scene)
{
    GameTmpDataManager::instance.mTransferSceneName = std::move(scene);
    GameTmpDataManager::instance.mCurTransferType = "LoadSceneNoLeave";
    GameSceneManager::LoadSceneAsync("SceneTransfer");
}

} // namespace AnimalMath::Visit
