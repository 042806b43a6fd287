/*
 * Answers the questions of a visit from the save and from the level and difficulty in force, and
 * writes its results back. The current level serves as the animal's slot in the save and also
 * gives its area. EarnHeart runs for a right answer, FeedFullRecord for a whole visit.
 */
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
    // Without a guide there is no flag to set and no ending to play.
    if (!HasGuide(GameDataManager::instance.curGameLevel))
        return;
    GuideFlag(VisitedArea()).Set();
    GameDataManager::instance.isNeedPlayGuideEnd = true;
}

int Meals()
{
    return At(AnimalSave::Progress().animalFeedCount, GameDataManager::instance.curLevel);
}

Ref<Template> Figure(int meals)
{
    const GameDataManager& game = GameDataManager::instance;
    return Growth().IsChild(meals) ? game.childAnimalObj : game.oldAnimalObj;
}

void EarnHeart()
{
    SaveLevelData& progress = AnimalSave::Progress();
    const int slot = GameDataManager::instance.curLevel;
    ++At(progress.animalFeedCount, slot);
    ++At(progress.animalFeedTimes, slot);
    ++At(progress.sceneHeartCounts, int(VisitedArea()));
    GameDataManager::instance.AddCurPlusQuestionNumber();
    // Written out at once; FeedFullRecord leaves its changes to the next such call.
    Zelto::PlayerSaveDataManager::GetInstance().WriteChanged();
}

void FeedFullRecord()
{
    SaveLevelData& progress = AnimalSave::Progress();
    const int slot = GameDataManager::instance.curLevel;
    // Compares the count before the increase, so the stamp is set on going from 0 to 1 and later
    // visits leave it alone.
    if (At(progress.animalFeedFullCounts, slot)++ == 0)
        At(progress.animalFeedTimeStamp, slot) = AnimalMathTools::GetTimeStamp();
}

} // namespace AnimalMath::Visit
