#pragma once

#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/puzzle/puzzle_data.h"

namespace AnimalMath {

/// A level of the puzzle's feeding game, with additions. The zoo draws its own, from FoodDataManager.
struct Level : AnimalPuzzle::Level
{
    std::vector<std::array<int, 2>> plusFoodA{}, plusFoodB{}; ///< A food id and a count for each question.
};

} // namespace AnimalMath
