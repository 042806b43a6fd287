#include "games/animalmath/kit/visit.h"

#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/save_flags.h"

namespace AnimalMath::Visit {
namespace {

Area VisitedArea()
{
    return AreaOf(GameDataManager::instance.curLevel);
}

/// Feeding in the desert is played as in the grassland.
bool HasGuide(GameLevel level)
{
    return level == GameLevel::Addition || VisitedArea() != Area::Desert;
}

} // namespace

bool IsGuideDue()
{
    return IsGuideDue(GameDataManager::instance.curGameLevel);
}

bool IsGuideDue(GameLevel level)
{
    return HasGuide(level) && !GuideFlag(VisitedArea()).IsSet(level);
}

void FinishGuide()
{
    if (!HasGuide(GameDataManager::instance.curGameLevel))
        return;
    GuideFlag(VisitedArea()).Set();
    GameDataManager::instance.isNeedPlayGuideEnd = true;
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

} // namespace AnimalMath::Visit
