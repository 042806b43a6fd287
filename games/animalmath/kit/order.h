#pragma once

#include <vector>

#include "engine/assets/pictures.h"
#include "games/animalmath/data/food_data_manager.h"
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

inline SpritePtr FoodSprite(int food)
{
    return LoadSprite("AnimalMath/Foods/" + FoodDataManager::GetFoodName(food));
}

/// 0 to 10, from the sheet "plain", "right" or "large".
inline SpritePtr NumberSprite(std::string_view sheet, int number)
{
    return LoadSprite(fmt::format("AnimalMath/Numbers/{}?index={}", sheet, number));
}

} // namespace AnimalMath
