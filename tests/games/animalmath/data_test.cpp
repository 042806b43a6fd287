/*
 * Checks the rules and tables behind feeding the animals: how saved records load, when badges
 * appear and who gets them, how foods and amounts are drawn. The fixture sets the clock and
 * registers the save, and Store puts a record on the disk for the code under test to load. Random
 * rules are tested by many rounds or by scripted draws. The last tests compare the tables with the
 * real assets, so a food renamed in one place only fails there.
 */
#include "desktop/table/cards.h"
#include "engine/base/random.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/commons.h"
#include "games/animalmath/data/food_data_manager.h"
#include "games/animalmath/data/foods.h"
#include "games/animalmath/data/game_data_manager.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

#include <set>

namespace AnimalMath {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class AnimalMathData : public EngineTest
{
protected:
    static constexpr std::int64_t kNow = 1'700'000'000;

    AnimalMathData()
    {
        Clock::SetUtc(kNow * 1000);
        GameSave::Register();
    }

    // Writes the file directly, so it must come before the test's first use of the record.
    static void Store(const std::string& text)
    {
        WriteFile(PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/" + GameSave::NAME, text);
    }

    RecordingHost host;
};

// The level starts at Addition to show that Load overwrites what was in memory. Stamps of 0 would
// make new animals hungry at once; kNow gives them the full 600 seconds.
TEST_F(AnimalMathData, ANewRecordIsInFeedingAndCountsAsFedJustNow)
{
    GameDataManager::instance.curGameLevel = GameLevel::Addition;
    AnimalSave::Load();

    EXPECT_EQ(GameDataManager::instance.curGameLevel, GameLevel::Feeding);
    const std::string text = GameSave::Read()->Serialize();
    EXPECT_THAT(text, testing::StartsWith(R"({"AnimalGameLevel":1,"SkipAnimalPlusFeedTips":0,)"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("null")));
    EXPECT_THAT(AnimalSave::GetAnimalPlusSaveData().animalFeedTimeStamp, testing::Each(kNow));
}

// Short lists keep their values in front and get defaults behind, which for a feeding stamp is the
// present. An unlock flag of 1 counts as open, one of 2 does not.
TEST_F(AnimalMathData, AShortRecordKeepsWhatItHasAndIsFilledUp)
{
    Store(R"({"AnimalGameLevel": 2, "UnlockDesert": 2, "UnlockGrassland": 1, "animalPlusSaveLevelData":
              {"animalFeedCount": [4, 5], "animalFeedTimeStamp": [7], "sceneHeartCounts": [9]}})");
    AnimalSave::Load();

    const SaveLevelData& progress = AnimalSave::Progress();
    EXPECT_EQ(progress.animalFeedCount[1], 5);
    EXPECT_EQ(progress.animalFeedTimeStamp[0], 7);
    EXPECT_EQ(progress.animalFeedTimeStamp[59], kNow);
    EXPECT_THAT(progress.sceneHeartCounts, ElementsAre(9, 0, 0));
    EXPECT_TRUE(AnimalSave::GetUnlockGrassland());
    EXPECT_FALSE(AnimalSave::GetUnlockDesert());
}

// Only entry 7 changes, yet the badges are asked for with 4, while 8 stays hungry from a stamp of
// 0. Hunger starts at 600 seconds and play at 300; below that, 2 visits mean sleep and 1 means no
// badge. A stamp from the future counts as long ago, or the animal would seem fed until the clock
// caught up.
TEST_F(AnimalMathData, OneSlotFedLatelyDecidesTheBadgesOfItsWholeSpecies)
{
    const struct
    {
        int secondsAgo, visits;
        bool isHungry, isPlayful, isAsleep;
    } cases[] = {{600, 2, true, true, false},
                 {599, 2, false, true, false},
                 {300, 2, false, true, false},
                 {299, 2, false, false, true},
                 {299, 1, false, false, false},
                 // noted while the clock was a day ahead
                 {-86400, 2, true, true, false}};
    SaveLevelData& progress = AnimalSave::Progress();
    progress.animalFeedTimeStamp.fill(0);
    for (const auto& it : cases) {
        SCOPED_TRACE(it.secondsAgo);
        progress.animalFeedTimeStamp[7] = kNow - it.secondsAgo;
        progress.animalFeedFullCounts[7] = it.visits;
        EXPECT_EQ(Commons::isHungerState(4), it.isHungry);
        EXPECT_EQ(Commons::isPlayState(4), it.isPlayful);
        EXPECT_EQ(Commons::isSleepState(4), it.isAsleep);
        EXPECT_TRUE(Commons::isHungerState(8));
    }
}

// In the first draw four other slots are free for three badges, so 8, the last, gets none. In the
// second, 1 and 5 are ruled out, and 3, 7 and 8 are just the three that are left.
TEST_F(AnimalMathData, BadgesGoToAtMostThreeFreeSlotsAndToTheLastOnlyIfNoOtherIsLeft)
{
    AnimalSave::Progress().animalFeedTimeStamp.fill(0);
    const std::array slots = {1, 3, 5, 7, 8};
    std::set<int> everPicked;
    for (int round = 0; round < 50; ++round) {
        const Commons::Slots hungry = Commons::GetHungerAnimal(slots, {});
        EXPECT_EQ(hungry.size(), 3);
        everPicked.insert(hungry.begin(), hungry.end());
    }
    EXPECT_THAT(everPicked, ElementsAre(1, 3, 5, 7));
    EXPECT_THAT(Commons::GetPlayAnimal(slots, {1}, {5}), UnorderedElementsAre(3, 7, 8));
}

TEST_F(AnimalMathData, NoQuestionRepeatsTheFoodsOfTheLastAndAllFitThePlate)
{
    int lastFood = -1;
    // A set, so that the same two foods in the other order count as a repeat.
    std::set<int> lastPair;
    // A hundred rounds for each of fifteen species. The last foods are carried over from one
    // species to the next, so the rule must hold across that change too.
    for (int round = 0; round < 1500; ++round) {
        const char* animal = kSpecies[round / 100].key;
        SCOPED_TRACE(animal);
        const int food = FoodDataManager::GetSingleFoodId(animal);
        const auto [a, b] = FoodDataManager::GetPlusFoodId(animal);
        const auto [countA, countB] = FoodDataManager::GetPlusFoodCounts(animal);
        ASSERT_NE(food, std::exchange(lastFood, food));
        ASSERT_NE(a, b);
        ASSERT_NE(std::set({a, b}), std::exchange(lastPair, {a, b}));
        ASSERT_TRUE(countA >= 1 && countB >= 1 && countA + countB <= GameDataManager::maxShowNumber);
    }
}

TEST_F(AnimalMathData, TheStoredFoodIsLeftOutOfTheDrawAndTheRestKeepTheirWeights)
{
    Store(R"({"preSingleFoodName": "food_cherry"})");
    ScriptRandom({20, 19}); // Without cherries: 20 lots of leaves, then 50 of peanuts.
    // Lots count from 0: leaves hold 0 to 19, so 20 is the first of the peanuts.
    EXPECT_EQ(FoodDataManager::GetSingleFoodId("animal_squirrel"), FoodDataManager::GetFoodId("food_peanut"));
    EXPECT_EQ(FoodDataManager::GetSingleFoodId("animal_squirrel"), FoodDataManager::GetFoodId("food_leaf"));
}

// The smallest and the greatest count of 300 rounds must equal the bounds, so a range too narrow
// fails as well as one too wide.
TEST_F(AnimalMathData, EachAppetiteCoversItsCounts)
{
    const struct
    {
        const char* animal;
        std::pair<int, int> single, sum;
    } cases[] = {{"animal_zebra", {1, 3}, {2, 4}},
                 {"animal_bear", {1, 5}, {3, 5}},
                 {"animal_lizard", {1, 7}, {2, 6}},
                 {"animal_camel", {3, 10}, {4, 10}}};
    for (const auto& it : cases) {
        std::set<int> singles, sums;
        for (int round = 0; round < 300; ++round) {
            singles.insert(FoodDataManager::GetSingleFoodCounts(it.animal));
            const auto [a, b] = FoodDataManager::GetPlusFoodCounts(it.animal);
            sums.insert(a + b);
        }
        EXPECT_EQ(std::pair(*singles.begin(), *singles.rbegin()), it.single) << it.animal;
        EXPECT_EQ(std::pair(*sums.begin(), *sums.rbegin()), it.sum) << it.animal;
    }
}

TEST_F(AnimalMathData, EveryFoodHasItsCardPicturesAndVoice)
{
    const std::string onPlate = ReadFile("assets/AnimalMath/Foods/plate-food.puppet"),
                      voices = ReadFile("assets/AnimalMath/Aduios/requests.voices");
    for (const Food& food : kFoods) {
        SCOPED_TRACE(food.name);
        const std::string& face = desk::Faces(desk::Deck::Math).at(size_t(food.card));
        EXPECT_THAT(ReadFile(fmt::format("assets/AnimalMath/Foods/{}.svg", food.name)),
                    testing::HasSubstr(fmt::format("/food-{}.svg", face)))
            << "The desk's cards and MathCardType have one order";
        // The line break in front and the space behind keep a food from passing because a longer
        // name contains its own.
        for (const char* animation : {"\npanzi/p_", "\nr_", "\nidle_"})
            EXPECT_THAT(onPlate, testing::HasSubstr(fmt::format("{}{} ", animation, food.name)));
        EXPECT_THAT(voices, testing::HasSubstr(fmt::format("\n{} ", food.voice)));
    }
    // A menu may have empty places, but a name in it must occur exactly once among the foods.
    for (const Species& species : kSpecies)
        for (const Dish& dish : species.menu)
            EXPECT_TRUE(dish.food.empty() || std::ranges::count(kFoods, dish.food, &Food::name) == 1) << dish.food;
}

TEST_F(AnimalMathData, TheAlbumSaysWhatItShows)
{
    std::map<std::string, std::string> spoken;
    std::istringstream lines(ReadFile("assets/AnimalMath/Aduios/album.voices"));
    // The sentence is read as one word, so a fact matches only if it has no spaces. Lines with
    // fewer than three words are skipped.
    for (std::string line, clip, seconds, sentence; std::getline(lines, line);)
        if (std::istringstream words(line); words >> clip >> seconds >> sentence)
            spoken[clip] = sentence;
    for (const Species& species : kSpecies)
        EXPECT_EQ(spoken[species.album.voice], species.album.fact) << species.key;
}

} // namespace
} // namespace AnimalMath
