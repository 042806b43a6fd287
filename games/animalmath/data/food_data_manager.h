#pragma once

#include <vector>

#include "games/animalmath/data/commons.h"
#include "games/animalmath/data/species.h"

namespace AnimalMath {

/// Makes up the questions. The foods of the last ones are kept in the save, so that none comes twice in a row, not even
/// after a restart. An unknown animal has an empty menu and counts of 0; drawing a food for it fails.
struct FoodDataManager
{
    static int GetSingleFoodId(std::string_view animalName);
    static int GetSingleFoodCounts(std::string_view animalName);
    /// Two different foods, and never the last two in either order.
    static std::array<int, 2> GetPlusFoodId(std::string_view animalName);
    /// At least 1 each, and at most 10 together.
    static std::array<int, 2> GetPlusFoodCounts(std::string_view animalName);

    /// The lots of a draw: each row of the menu that is not avoided, as often as it weighs.
    static std::vector<int> GetFoodIdsWithWeight(const Menu& menu, const std::vector<std::string>& preFoodNames);

    /// The place in kFoods; 0 for anything else.
    static int GetFoodId(std::string_view foodName);
    static std::string GetFoodName(int foodId);

    // Nothing calls what follows.
    static const Menu& GetAniamlFoodAndWeight(std::string_view animalName);
    static int GetFeedTimes(std::string_view) { return 3; }
};

} // namespace AnimalMath
