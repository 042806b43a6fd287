#include "games/animalmath/feed/things_plate.h"

#include "engine/layout/layout.h"
#include "engine/scene/template.h"
#include "games/animalmath/data/food_data_manager.h"

namespace AnimalMath {
namespace {

constexpr int kFewestInTwoRows = 4;
constexpr float kSpacingOfOneRow = 88;
/// Of the upper and the lower row, from four pieces on.
constexpr std::pair<float, float> kSpacingsOfTwoRows[] = {{96, 96}, {96, 128}, {84, 84}, {75, 38},
                                                          {38, 38}, {7, 9},    {7, 7}};
constexpr float kSecondsAPiece = 0.2f;

} // namespace

COMPONENT(ThingsPlate);

void ThingsPlate::ClearThingsPlate()
{
    for (const Ref<Object>& piece : std::exchange(plateAllFoods, {}))
        piece->Destroy();
    mFoods.clear();
}

Routine ThingsPlate::Lay(std::vector<int> foods)
{
    const int count = int(foods.size());
    const bool isOneRow = count < kFewestInTwoRows;
    const Ref<GridLayout> upper = Get<GridLayout>(isOneRow ? "Type0" : "Type1/UpObj");
    const Ref<GridLayout> lower = Get<GridLayout>(isOneRow ? "Type0" : "Type1/DownObj");
    Get("Type0")->SetActive(isOneRow);
    Get("Type1")->SetActive(!isOneRow);
    std::tie(upper->spacing.x, lower->spacing.x) =
        isOneRow ? std::pair(kSpacingOfOneRow, kSpacingOfOneRow) : At(kSpacingsOfTwoRows, count - kFewestInTwoRows);

    for (int i = 0; i < count && !IsLeaving(); ++i) {
        AddPiece(foods[i], i < count / 2 ? upper : lower);
        Effect("effcet_foodshow");
        co_await Seconds(kSecondsAPiece);
    }
    co_await Seconds(kSecondsAPiece * float(count));
}

void ThingsPlate::LayAtOnce(const std::vector<int>& foods)
{
    ClearThingsPlate();
    Show(Get("Type0"));
    for (const int food : foods)
        AddPiece(food, Get("Type0"));
}

void ThingsPlate::AddPiece(int food, Prop row)
{
    const Ref<Object> piece = Template::Load("AnimalMath/Prefabs/PlateFood")->Copy(row);
    piece->name = FoodDataManager::GetFoodName(food);
    mFoods.push_back(food);
    plateAllFoods.push_back(piece);
    Plays(piece->Get<Puppet>(""), "panzi/p_" + piece->name);
}

void ThingsPlate::Animate(const std::vector<bool>& marks, Name prefix) const
{
    for (size_t i = 0; i < marks.size(); ++i)
        if (const Ref<Object> piece = At(plateAllFoods, i); marks[i])
            Plays(piece->Get<Puppet>(""), std::string(prefix) + piece->name);
}

} // namespace AnimalMath
