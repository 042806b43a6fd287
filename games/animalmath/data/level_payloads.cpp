#include "games/animalmath/data/level_payloads.h"

namespace AnimalMath {

std::span<Level> GameDataManager::GetLevels()
{
    const auto& diets = AnimalPuzzle::GameDataManager::GetLevels();
    static std::array mLevelPayloads = {Level{diets[0]}, Level{diets[1]}};
    return mLevelPayloads;
}

int GameDataManager::GetLevelAllQuestionCounts() const
{
    const std::span<Level> levels = GetLevels();
    return int(At(levels, curLevel).plusFoodA.size());
}

void GameDataManager::TestSetPlusQuestion(int foodAId, int foodBId, int foodACounts, int foodBCounts)
{
    for (Level& level : GetLevels()) {
        level.plusFoodA.assign(2, {foodAId, foodACounts});
        level.plusFoodB.assign(2, {foodBId, foodBCounts});
    }
}

} // namespace AnimalMath
