#pragma once

#include <vector>

#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {

struct Portion
{
    int food = 0, count = 0;
};

/// What an animal asks for: one portion in feeding, two in addition.
using Order = std::vector<Portion>;

/// The question that the feeding scene and the machine hand each other.
inline Order CurrentAddition()
{
    const GameDataManager& game = GameDataManager::instance;
    return {{game.questionFoodIds[0], game.questionFoodCounts[0]},
            {game.questionFoodIds[1], game.questionFoodCounts[1]}};
}

} // namespace AnimalMath
