/*
 * Lays out the two heaps of an addition on a plate of one or two rows, and lets a single food
 * follow a moving plate. SetPlate replaces whatever lay there, so pieces it returned earlier must
 * not be used after the next call.
 */
#include "games/animalmath/pad/animal_math_entity_plate.h"

#include "games/animalmath/pad/animal_math_entity_pad.h"
#include "games/kit/story/story_words.h"

namespace AnimalMath {
namespace {

constexpr int kMostInOneRow = 3;
constexpr char kOnlyRow[] = "Plate1/Grid", kUpperRow[] = "Plate2/UpGrid", kLowerRow[] = "Plate2/DownGrid";

} // namespace

COMPONENT(AnimalMathEntityPlate);
COMPONENT(AnimalMathFood);

std::vector<Ref<Object>> AnimalMathEntityPlate::SetPlate(int foodAId, int foodBId, int foodACounts, int foodBCounts)
{
    ClearPad();
    const int total = foodACounts + foodBCounts;
    const bool isOneRow = total <= kMostInOneRow;
    Get("Plate1")->SetActive(isOneRow);
    Get("Plate2")->SetActive(!isOneRow);

    std::vector<Ref<Object>> pieces;
    for (int piece = 0; piece < total; ++piece) {
        // Rows are filled in order, whatever the heap, and an odd piece goes below: 4 and 1 make
        // two of A above, and two of A with one of B below.
        const Ref<Object> row = Get(isOneRow ? kOnlyRow : piece < total / 2 ? kUpperRow : kLowerRow);
        const Ref<Image> item = piece < foodACounts ? AddFoodItem(row, foodAId, 0, piece)
                                                    : AddFoodItem(row, foodBId, 1, piece - foodACounts);
        pieces.push_back(item->object());
    }
    return pieces;
}

void AnimalMathEntityPlate::ClearPad()
{
    for (const char* row : {kOnlyRow, kUpperRow, kLowerRow})
        StageWords::DestroyChildren(Get(row));
}

void AnimalMathFood::OnFrame()
{
    // Followed anew in each frame; without a plate the food stays where it is.
    if (targetPlate)
        object().SetWorldPosition(targetPlate->WorldPosition() + kLift);
}

} // namespace AnimalMath
