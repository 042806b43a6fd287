#include "games/animalmath/data/game_data_manager.h"

#include "games/animalmath/data/animal_data_manager.h"

namespace AnimalMath {
namespace {

constexpr int kQuestionsPerVisit = 3;
constexpr std::array kPlusModeOfArea = {PlusGameMode::FoodCards, PlusGameMode::CountingCards,
                                        PlusGameMode::NumberCards};

} // namespace

const std::array<std::string, kSlotCount> GameDataManager::levelAnimalNams = [] {
    std::array<std::string, kSlotCount> names;
    for (int slot = 0; slot < kSlotCount; ++slot)
        names[slot] = kSpecies[SpeciesOf(slot)].key;
    return names;
}();

void GameDataManager::EnterArea(Area area)
{
    curNumberGameMode = area;
    curPlusGameMode = At(kPlusModeOfArea, int(area));
    hasToldNews = false;
}

void GameDataManager::BeginVisit(int slot)
{
    curAnimalName = GetAnimalName(slot);
    curLevel = slot;
    SetCurQuestionTimes(curAnimalName);
    preSceneName = SceneOf(AreaOf(slot));
}

void GameDataManager::SetCurQuestionTimes(std::string_view)
{
    curQuestionTimes = kQuestionsPerVisit;
}

void GameDataManager::SetQuestionInfo(std::array<int, 2> ids, std::array<int, 2> counts)
{
    questionFoodIds = ids;
    questionFoodCounts = counts;
}

} // namespace AnimalMath
