#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/puzzle/puzzle_data.h"
#include "games/animalmath/puzzle/puzzle_words.h"

namespace Zelto::AnimalPuzzle {

/// The animal at its table, with the food before it and the wish above it. It decides nothing.
/// What gives a number gives the seconds for which the caller should wait.
class FeedController final : public Component, private PuzzleWords
{
public:
    static constexpr std::array<std::string_view, 9> kFoods = {"honey", "meat",       "twigs", "nut",  "bamboo",
                                                               "grass", "watermelon", "fish",  "berry"};
    static inline Ref<FeedController> instance;

    std::vector<SpritePtr> tableFoods; ///< In the order of kFoods.
    Ref<Image> tableFood, bubbleFood;
    Ref<Object> animalPos, eatPos, bubblePos;
    FIELDS(tableFoods, tableFood, bubbleFood, animalPos, eatPos, bubblePos)

    /// As it was when the scene began, also after it has grown.
    bool GetIsChildAnimal() const { return isChildAnimal; }
    static const Level& GetCurLevelData();
    const Level::Foods& RightFoods() const;
    const Level::Foods& NeutralFoods() const;
    int GetBubbleFoodCounts() const { return 1; }
    const std::string& TargetFood() const { return RightFoods().front(); }

    void SetAnimal(int levelId);
    static void SetSDKAnimalID(int levelId);
    float SetFeedTargetFood();
    /// For a child who has laid several.
    void AskForOne() const;

    /// An unknown food leaves the picture as it is.
    void SetTableFood(const std::string& foodName);
    void TestSetRightTable() { SetTableFood(TargetFood()); }
    void EmptyTableFood() { Hide(tableFood); }
    float TableFoodMoveMouth();
    void PutTableFoodBack();
    void ResetTableFood();

    void PlayIdle() { Plays(skeletonGraphic, "idle2", Looping); }
    void PlayEat() { Plays(skeletonGraphic, "eat"); }
    void PlayJoy() { Plays(skeletonGraphic, "happy2", Looping); }
    float PlayWrong();
    float PlayRight();
    float PlayNeutral();

private:
    void OnCreated() override;
    int Stage() const;
    SpritePtr PictureOf(std::string_view foodName) const;

    Ref<Puppet> skeletonGraphic;
    bool isChildAnimal = true;
    std::string tableFoodName;
};

} // namespace Zelto::AnimalPuzzle
