/*
 * Draws the foods and amounts of a question from the animal's menu and appetite. A menu becomes a
 * list of lots by weight, without the foods to avoid, and DrawDish picks one of them. The last
 * foods are read from the save before a draw and overwritten after it, which is how repeats are
 * kept out across calls.
 */
#include "games/animalmath/data/food_data_manager.h"

#include "engine/base/random.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/foods.h"
#include "games/animalmath/data/game_save.h"

namespace AnimalMath {
namespace {

int Draw(const Amount& amount)
{
    // The draw runs from 1 to 100, so a usualPercent of 70 takes the usual range for 1 to 70 and
    // the other for the rest.
    const Amount::Range& range = RandomInt(1, 101) <= amount.usualPercent ? amount.usually : amount.otherwise;
    return RandomInt(range.fewest, range.most + 1);
}

const Species& SpeciesOf(std::string_view animalName)
{
    // Static, because callers keep references into the result.
    static const Species unknown{};
    const int index = AnimalDataManager::IndexOf(animalName);
    return index < 0 ? unknown : kSpecies[index];
}

std::string DrawDish(const Menu& menu, const std::vector<std::string>& avoided)
{
    // At least one food has to remain after the avoided ones, or there is no lot to draw.
    const std::vector<int> lots = FoodDataManager::GetFoodIdsWithWeight(menu, avoided);
    return std::string(menu[At(lots, RandomInt(0, int(lots.size())))].food);
}

} // namespace

std::vector<int> FoodDataManager::GetFoodIdsWithWeight(const Menu& menu, const std::vector<std::string>& preFoodNames)
{
    // Weights of 3 and 1 give the lots 0, 0, 0, 1, so the first row comes up three times in four.
    std::vector<int> lots;
    for (int row = 0; row < std::ssize(menu); ++row)
        if (!std::ranges::count(preFoodNames, menu[row].food))
            lots.insert(lots.end(), menu[row].weight, row);
    return lots;
}

int FoodDataManager::GetSingleFoodId(std::string_view animalName)
{
    std::string& last = GameSave::Read()->preSingleFoodName;
    last = DrawDish(SpeciesOf(animalName).menu, {last});
    return GetFoodId(last);
}

int FoodDataManager::GetSingleFoodCounts(std::string_view animalName)
{
    return Draw(SpeciesOf(animalName).appetite.single);
}

std::array<int, 2> FoodDataManager::GetPlusFoodId(std::string_view animalName)
{
    const Menu& menu = SpeciesOf(animalName).menu;
    const std::shared_ptr<GameSave> save = GameSave::Read();
    std::string &lastA = save->prePlusFoodAName, &lastB = save->prePlusFoodBName;

    const std::string a = DrawDish(menu, {});
    // After carrot and apple, drawing apple first rules out carrot as well as apple for the
    // second. The partner is copied here, before the saved names are overwritten.
    const std::string itsLastPartner = a == lastA ? lastB : a == lastB ? lastA : "";
    lastB = DrawDish(menu, {a, itsLastPartner});
    lastA = a;
    return {GetFoodId(lastA), GetFoodId(lastB)};
}

std::array<int, 2> FoodDataManager::GetPlusFoodCounts(std::string_view animalName)
{
    const int sum = Draw(SpeciesOf(animalName).appetite.sum);
    // The exclusive bound leaves something for the second food: a sum of 5 gives 1 to 4 here and 4
    // to 1 there.
    const int a = sum > 0 ? RandomInt(1, sum) : 0;
    return {a, sum - a};
}

const Menu& FoodDataManager::GetAniamlFoodAndWeight(std::string_view animalName)
{
    return SpeciesOf(animalName).menu;
}

int FoodDataManager::GetFoodId(std::string_view foodName)
{
    const Food* food = std::ranges::find(kFoods, foodName, &Food::name);
    // The 0 for an unknown name is also the index of the first food, so callers cannot tell the
    // two apart.
    return food == std::end(kFoods) ? 0 : int(food - kFoods);
}

std::string FoodDataManager::GetFoodName(int foodId)
{
    return std::string(At(kFoods, foodId).name);
}

} // namespace AnimalMath
