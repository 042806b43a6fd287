#include "games/animalmath/data/food_data_manager.h"

#include <map>

#include "engine/base/random.h"
#include "games/animalmath/data/game_save.h"

namespace AnimalMath {
namespace {

/// How many pieces are asked for. Both ends of a range can come.
struct Amount
{
    struct Range
    {
        int fewest = 0, most = 0;
    };
    Range usually;
    int usualPercent = 100;
    Range otherwise{};

    int Draw() const
    {
        const Range& range = RandomInt(1, 101) <= usualPercent ? usually : otherwise;
        return RandomInt(range.fewest, range.most + 1);
    }
};

struct Appetite
{
    Amount single, sum;
};
constexpr Appetite kSmall{.single = {{1, 3}}, .sum = {{2, 4}}};
constexpr Appetite kMiddling{.single = {{3, 5}, 60, {1, 2}}, .sum = {{3, 5}}};
constexpr Appetite kLarge{.single = {{4, 7}, 60, {1, 3}}, .sum = {{2, 6}}};
constexpr Appetite kHuge{.single = {{6, 10}, 60, {3, 5}}, .sum = {{7, 10}, 70, {4, 6}}};

struct Diet
{
    Appetite appetite;
    FoodDataManager::Menu menu; ///< At least three dishes, or no new pair would be left.
};
// clang-format off
const std::map<std::string_view, Diet> kDiets = {
    {"animal_squirrel", {kSmall, {{"food_leaf", 20}, {"food_cherry", 30}, {"food_peanut", 50}}}},
    {"animal_monkey", {kSmall,
        {{"food_peanut", 10}, {"food_chicken", 10}, {"food_leaf", 20}, {"food_cherry", 20}, {"food_banana", 40}}}},
    {"animal_bear", {kMiddling,
        {{"food_chicken", 10}, {"food_banana", 20}, {"food_leaf", 20}, {"food_cherry", 20}, {"food_fish", 30}}}},
    {"animal_goshawk", {kMiddling, {{"food_locust", 40}, {"food_chicken", 30}, {"food_beef", 30}}}},
    {"animal_tiger", {kMiddling, {{"food_fish", 20}, {"food_chicken", 40}, {"food_beef", 40}}}},
    {"animal_alpaca", {kSmall, {{"food_greens", 20}, {"food_grass", 40}, {"food_leaf", 40}}}},
    {"animal_zebra", {kSmall, {{"food_greens", 10}, {"food_grass", 45}, {"food_carrot", 45}}}},
    {"animal_giraffe", {kMiddling, {{"food_greens", 20}, {"food_grass", 30}, {"food_leaf", 50}}}},
    {"animal_hippo", {kMiddling, {{"food_leaf", 20}, {"food_greens", 20}, {"food_grass", 60}}}},
    {"animal_elephant", {kMiddling,
        {{"food_banana", 20}, {"food_carrot", 20}, {"food_leaf", 30}, {"food_greens", 30}}}},
    {"animal_meerkat", {kLarge, {{"food_chicken", 25}, {"food_beef", 25}, {"food_locust", 50}}}},
    {"animal_lizard", {kLarge, {{"food_cherry", 20}, {"food_locust", 60}, {"food_leaf", 20}}}},
    {"animal_auricle_fox", {kLarge,
        {{"food_cherry", 10}, {"food_peanut", 1}, {"food_egg", 20}, {"food_chicken", 30}, {"food_locust", 39}}}},
    {"animal_ostrich", {kHuge, {{"food_cherry", 10}, {"food_greens", 25}, {"food_locust", 45}, {"food_leaf", 20}}}},
    {"animal_camel", {kHuge, {{"food_cherry", 10}, {"food_carrot", 20}, {"food_leaf", 30}, {"food_grass", 40}}}},
};
// clang-format on

const Diet& DietOf(std::string_view animalName)
{
    static const Diet none{};
    const auto diet = kDiets.find(animalName);
    return diet == kDiets.end() ? none : diet->second;
}

std::string DrawDish(const FoodDataManager::Menu& menu, const std::vector<std::string>& avoided)
{
    const std::vector<int> lots = FoodDataManager::GetFoodIdsWithWeight(menu, avoided);
    return std::string(menu[At(lots, RandomInt(0, int(lots.size())))].food);
}

} // namespace

std::vector<int> FoodDataManager::GetFoodIdsWithWeight(const Menu& menu, const std::vector<std::string>& preFoodNames)
{
    std::vector<int> lots;
    for (int row = 0; row < std::ssize(menu); ++row)
        if (!std::ranges::count(preFoodNames, menu[row].food))
            lots.insert(lots.end(), menu[row].weight, row);
    return lots;
}

int FoodDataManager::GetSingleFoodId(std::string_view animalName)
{
    std::string& last = GameSave::Read()->preSingleFoodName;
    last = DrawDish(DietOf(animalName).menu, {last});
    return GetFoodId(last);
}

int FoodDataManager::GetSingleFoodCounts(std::string_view animalName)
{
    return DietOf(animalName).appetite.single.Draw();
}

std::array<int, 2> FoodDataManager::GetPlusFoodId(std::string_view animalName)
{
    const Menu& menu = DietOf(animalName).menu;
    const std::shared_ptr<GameSave> save = GameSave::Read();
    std::string &lastA = save->prePlusFoodAName, &lastB = save->prePlusFoodBName;

    const std::string a = DrawDish(menu, {});
    const std::string itsLastPartner = a == lastA ? lastB : a == lastB ? lastA : "";
    lastB = DrawDish(menu, {a, itsLastPartner});
    lastA = a;
    return {GetFoodId(lastA), GetFoodId(lastB)};
}

std::array<int, 2> FoodDataManager::GetPlusFoodCounts(std::string_view animalName)
{
    const int sum = DietOf(animalName).appetite.sum.Draw();
    const int a = sum > 0 ? RandomInt(1, sum) : 0;
    return {a, sum - a};
}

const FoodDataManager::Menu& FoodDataManager::GetAniamlFoodAndWeight(std::string_view animalName)
{
    return DietOf(animalName).menu;
}

int FoodDataManager::GetFoodId(std::string_view foodName)
{
    const auto food = std::ranges::find(foodNames, foodName);
    return food == foodNames.end() ? 0 : int(food - foodNames.begin());
}

std::string FoodDataManager::GetFoodName(int foodId)
{
    return std::string(At(foodNames, foodId));
}

} // namespace AnimalMath
