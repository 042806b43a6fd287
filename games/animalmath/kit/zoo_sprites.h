#pragma once

#include <fmt/core.h>

#include "engine/assets/pictures.h"
#include "games/animalmath/data/food_data_manager.h"

namespace AnimalMath {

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
