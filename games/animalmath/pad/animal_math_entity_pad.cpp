/*
 * Builds the thought with the two heaps of an addition. SetQuestionPad clears the pad, picks a
 * layout by the larger heap and fills its two grids; it also sets curPad, which RetractPad needs
 * when it shrinks the pad. AddFoodItem stands apart, as the plate makes its pieces with it too.
 */
#include "games/animalmath/pad/animal_math_entity_pad.h"

#include "engine/motion/tween.h"
#include "games/animalmath/kit/order.h"
#include "games/animalmath/kit/zoo_sprites.h"
#include "games/kit/story/story_words.h"

namespace AnimalMath {

Ref<Image> AddFoodItem(Ref<Object> grid, int food, int portion, int number)
{
    const Ref<Object> item = Template::Load("AnimalMath/Prefabs/EntityQuestionFood")->Copy(grid);
    // Numbers start at 0, so the third piece of the second heap is "FoodB2". A portion other than
    // 0 or 1 has no letter.
    item->name = fmt::format("Food{}{}", "AB"[portion], number);
    const Ref<Image> image = item->Get<Image>("");
    image->sprite = FoodSprite(food);
    return image;
}

} // namespace AnimalMath

namespace Plot::AnimalMath {
namespace {

constexpr const char* kPadLayouts[] = {"Pad1", "Pad2", "Pad3"};
constexpr const char* kPadGrids[] = {"LeftGrid", "RightGrid"};
constexpr int kMostOnFirstPad = 3;
/// A single piece has its side of the pad to itself.
constexpr float kScaleOfOne = 1.5f;

} // namespace

COMPONENT(AnimalMathEntityPad);

int AnimalMathEntityPad::SetQuestionPad(int foodAId, int foodBId, int foodACounts, int foodBCounts, bool playAni)
{
    // Empties all the layouts, since the last question may have used one that is now to be hidden.
    ClearPad();
    // The larger heap decides: up to 3 pieces give layout 0, 4 give 1, and 5 or more give 2. For 2
    // and 4 pieces that is "Pad2", and 2 is returned.
    const int layout = std::clamp(std::max(foodACounts, foodBCounts) - kMostOnFirstPad, 0, 2);
    curPad = Get(kPadLayouts[layout]);
    for (const char* name : kPadLayouts)
        Get(name)->SetActive(Get(name) == curPad);

    const Order order = {{foodAId, foodACounts}, {foodBId, foodBCounts}};
    for (int portion = 0; portion < 2; ++portion) {
        for (int number = 0; number < order[portion].count; ++number) {
            const Ref<Image> item = AddFoodItem(curPad->Get(kPadGrids[portion]), order[portion].food, portion, number);
            item->object().SetScale(order[portion].count == 1 ? kScaleOfOne : 1);
            if (playAni) {
                // The delay equals the half second in which the pad grows, so the food appears
                // once the pad has its full size.
                item->SetAlpha(0);
                TweenAlpha(item, 1, 0.3f).SetDelay(0.5f);
            }
        }
    }
    if (playAni) {
        curPad->SetScale(0);
        curPad->SetAnchoredPosition(kThoughtCorner);
        // With its pivot in the lower left corner, the pad grows out of that corner and not from
        // its middle.
        curPad->SetPivot({0, 0});
        TweenScale(curPad, 1, 0.5f);
    }
    return layout + 1;
}

void AnimalMathEntityPad::ClearPad()
{
    for (const char* layout : kPadLayouts)
        for (const char* grid : kPadGrids)
            StageWords::DestroyChildren(Get(layout)->Get(grid));
}

void AnimalMathEntityPad::RetractPad()
{
    // An addition's pad goes at once. Otherwise the object must outlive the tween, so it is
    // destroyed only on completion.
    if (GameDataManager::instance.IsAddition())
        return object().Destroy();
    TweenScale(curPad, 0, 0.3f).OnComplete({this, [this] { object().Destroy(); }});
}

} // namespace Plot::AnimalMath
