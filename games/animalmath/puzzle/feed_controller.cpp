/*
 * Shows the animal at its meal and speaks for it. Stage combines the level's animal with its age
 * into a row of kFeedStages, which supplies positions, voices and waiting times. SetTableFood
 * remembers the food by name, and the reactions later choose their clip by that name. OnCreated
 * must read the age before it places mouth and bubble, since Stage depends on it.
 */
#include "games/animalmath/puzzle/feed_controller.h"

#include "engine/motion/tween.h"
#include "recognition/services/animal_service.h"

namespace Zelto::AnimalPuzzle {
namespace {

// Without a name nothing is spoken, and the seconds are returned all the same.
struct AnimalClip
{
    const char* name = nullptr;
    float seconds = 0;

    float Play() const
    {
        if (name)
            PuzzleWords::Voice(name);
        return seconds;
    }
};

/// Cub, bear, calf, elephant.
constexpr struct FeedStage
{
    Vec2 mouth, bubble;
    AnimalClip request, wrong, right, neutral;
} kFeedStages[] = {
    // clang-format off
    {{20, -55}, {329, 804},
     {"childbear_01", 2.3f}, {"childbear_02", 2.7f}, {"childbear_04", 2.5f}, {"childbear_03", 2.1f}},
    {{20, 290}, {318, 998},
     {"oldbear_01", 2.3f}, {"oldbear_03", 2.1f}, {"oldbear_04", 2.4f}, {"oldbear_04", 2.4f}},
    {{-346, -512}, {227, 604},
     {"childelephant_01", 2.6f}, {"childelephant_02", 1.8f}, {"childelephant_03", 2.9f}, {"childelephant_03", 2.9f}},
    {{-346, -512}, {227, 604},
     {"oldelephant_01", 2.3f}, {"oldbear_03", 1.8f}, {"oldelephant_03", 3.2f}, {"oldelephant_03", 3.2f}},
    // clang-format on
};
// A row of kFeedStages: animal 0, times two, plus one for being grown.
constexpr int kGrownBear = 1;
constexpr AnimalClip kBearRefusesBamboo{"oldbear_02", 1.6f};

constexpr Vec2 kPlaceOnTable{0, 472};
constexpr float kSecondsToMouth = 0.5f, kScaleAtMouth = 0.3f;

} // namespace

COMPONENT(FeedController);

void FeedController::OnCreated()
{
    instance = this;
    // Read once, because the animal is saved as grown before its meal ends, and the voices of that
    // meal must still be the young one's.
    isChildAnimal = !AnimalSave::instance->IsAdult(GameDataManager::instance.curLevel);
    eatPos->SetLocalPosition(kFeedStages[Stage()].mouth);
    bubblePos->SetLocalPosition(kFeedStages[Stage()].bubble);
}

const Level& FeedController::GetCurLevelData()
{
    return At(GameDataManager::GetLevels(), GameDataManager::instance.curLevel);
}

int FeedController::Stage() const
{
    // Animal 1 when grown gives 1 * 2 + 1 = 3, the last row.
    return GetCurLevelData().animalId * 2 + !isChildAnimal;
}

const Level::Foods& FeedController::RightFoods() const
{
    return isChildAnimal ? GetCurLevelData().childRightFood : GetCurLevelData().oldRightFood;
}

const Level::Foods& FeedController::NeutralFoods() const
{
    return isChildAnimal ? GetCurLevelData().childNeutralFood : GetCurLevelData().oldNeutralFood;
}

SpritePtr FeedController::PictureOf(std::string_view foodName) const
{
    // The position in kFoods is also the position in tableFoods: "nut" is 3 in both. An unknown
    // name gives an empty picture, which callers use as their test for a known food.
    const auto food = std::ranges::find(kFoods, foodName);
    return food == kFoods.end() ? SpritePtr() : At(tableFoods, int(food - kFoods.begin()));
}

void FeedController::SetAnimal(int levelId)
{
    // The old puppet goes first, as this is called again when the animal has grown. CreateAnimal
    // goes by the saved age, so that must be stored before.
    if (skeletonGraphic)
        skeletonGraphic->object().Destroy();
    skeletonGraphic = CreateAnimal(levelId, animalPos);
    PlayIdle();
}

void FeedController::SetSDKAnimalID(int levelId)
{
    AnimalService::SetAnimalId(AnimalIdOf(levelId));
}

float FeedController::SetFeedTargetFood()
{
    bubbleFood->sprite = PictureOf(TargetFood());
    bubbleFood->SetNativeSize();
    Show(bubbleFood);
    return kFeedStages[Stage()].request.Play();
}

void FeedController::AskForOne() const
{
    kFeedStages[Stage()].wrong.Play();
}

void FeedController::SetTableFood(const std::string& foodName)
{
    // Kept even if there is no picture for it; PlayWrong and PlayNeutral then stay silent and
    // return 0.
    tableFoodName = foodName;
    if (const SpritePtr picture = PictureOf(foodName)) {
        tableFood->sprite = picture;
        tableFood->SetNativeSize();
        Show(tableFood);
    }
}

float FeedController::TableFoodMoveMouth()
{
    TweenWorldPosition(tableFood->object(), eatPos->WorldPosition(), kSecondsToMouth);
    TweenScale(tableFood->object(), kScaleAtMouth, kSecondsToMouth);
    return kSecondsToMouth;
}

void FeedController::PutTableFoodBack()
{
    // A tween still running would carry the food off to the mouth again.
    KillTweens(tableFood->object());
    tableFood->object().SetLocalPosition(kPlaceOnTable);
    tableFood->object().SetScale(1);
}

void FeedController::ResetTableFood()
{
    PutTableFoodBack();
    EmptyTableFood();
}

float FeedController::PlayWrong()
{
    Plays(skeletonGraphic, "sad2", Looping);
    // Comes before the general refusal, since this one food has a clip of its own.
    if (Stage() == kGrownBear && tableFoodName == "bamboo")
        return kBearRefusesBamboo.Play();
    return PictureOf(tableFoodName) ? kFeedStages[Stage()].wrong.Play() : 0;
}

float FeedController::PlayRight()
{
    Plays(skeletonGraphic, "happy2", Looping);
    return tableFoodName == TargetFood() ? kFeedStages[Stage()].right.Play() : 0;
}

float FeedController::PlayNeutral()
{
    PlayIdle();
    return PictureOf(tableFoodName) ? kFeedStages[Stage()].neutral.Play() : 0;
}

} // namespace Zelto::AnimalPuzzle
