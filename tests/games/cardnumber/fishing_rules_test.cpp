/*
 * Checks the fishing game's rules on plain values first, then on the levels it really ships.
 * Readings are strings of card numbers, each closed by an underscore, which NumbersOf splits and
 * ResultOf adds or multiplies. The tests with the FishingData fixture load the payload before they
 * ask for a course or touch the saved progress.
 */
#include <climits>
#include <set>

#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/data/rules.h"
#include "tests/support/engine_test.h"

namespace Zelto::Card::Number {
namespace {

TEST(FishingRules, AbsurdReadingsAreCappedOrPassedOver)
{
    const struct
    {
        const char* reading;
        int sum, product;
    } cases[] = {
        {"", 0, 0},
        {"3_A_4_", 7, 12},
        {"123456789012345_2_", 2, 2},
        {"999999999_999999999_999999999_", INT_MAX, INT_MAX},
        {"999999999_999999999_999999999_999999999_0_", INT_MAX, 0},
    };
    // The letter and the number of fifteen digits are passed over, not read as 0, which would
    // spoil the product. An empty reading multiplies to 0, not 1, and a 0 after the cap was
    // reached still brings the product down to 0.
    for (const auto& [reading, sum, product] : cases) {
        EXPECT_EQ(ResultOf(GAME_TYPE_PLUS, NumbersOf(reading)), sum) << reading;
        EXPECT_EQ(ResultOf(GAME_TYPE_MULTIPLICATION, NumbersOf(reading)), product) << reading;
    }
}

TEST(FishingRules, ATutorialStepTakesEveryWayWithItsNumberOfCardsButThreeTwos)
{
    std::vector<std::string> readings{""};
    // The list grows while it is walked, each reading being extended by one card, so it goes by
    // index: push_back may move the elements.
    for (size_t i = 0; std::ranges::count(readings[i], '_') < kTutorialSteps; ++i)
        for (int card = 0; card <= 10; ++card)
            readings.push_back(fmt::format("{}{}_", readings[i], card));
    const auto ways = [&](int type, int step) {
        return std::ranges::count_if(readings, [&](const auto& each) { return SolvesTutorialStep(type, step, each); });
    };
    // The counts fit a sum of 5, with 6 pairs and 21 triples, and a product of 8, with 4 pairs and
    // 10 triples less 2_2_2.
    EXPECT_THAT((std::array{ways(1, 1), ways(1, 2), ways(1, 3), ways(2, 1), ways(2, 2), ways(2, 3)}),
                testing::ElementsAre(1, 6, 21, 1, 4, 9));
    EXPECT_FALSE(SolvesTutorialStep(GAME_TYPE_MULTIPLICATION, 3, "2_2_2_"));
}

TEST(FishingRules, BubblesGrowWithTheirNumber)
{
    EXPECT_EQ(BubbleDiameter({{3, 7, 5}}, 5), 350);
    // Sizes run on a straight line from 280 at the least number, 35 more for each step here: 280 +
    // 5 * 35 = 455, even past the level's greatest. A level with a single number has no span to
    // divide by and gets 280.
    EXPECT_EQ(BubbleDiameter({{3, 7, 5}}, 8), 455);
    EXPECT_EQ(BubbleDiameter({{4, 4}}, 4), 280);
}

class FishingData : public EngineTest
{
protected:
    FishingData() { GameDataManager::GetInstance().InitPayload(); }
    static const std::vector<Level>& Course(int type) { return GameDataManager::GetInstance().GetLevels(type); }
};

TEST_F(FishingData, EveryNumberCanBeLaidAndTheFirstBubblesBelongToTheirLevel)
{
    std::set<int> products;
    for (int a = 1; a <= 10; ++a)
        for (int b = 1; b <= 10; ++b)
            products.insert(a * b);
    for (const Level& level : Course(GAME_TYPE_MULTIPLICATION))
        EXPECT_THAT(level.numbers, testing::IsSubsetOf(products));

    for (int index = 0; const Level& level : Course(GAME_TYPE_PLUS)) {
        EXPECT_THAT(level.numbers, testing::Each(testing::AllOf(testing::Ge(1), testing::Le(10 * kMostCards))));
        for (int bubble = 0; bubble < 7; ++bubble) {
            const NumberRange range = FirstBubbleRange(index, bubble).value();
            for (int number = range.least; number <= range.most; ++number)
                EXPECT_THAT(level.numbers, testing::Contains(number)) << "level " << index;
        }
        ++index;
    }
}

TEST_F(FishingData, StarsAndScoreOnlyGrowAndOnlyTheNewestLevelOpensAnother)
{
    NumberSave::Save(1, 3, 2, 40);
    // Stars and score are kept apart: this worse result in stars still raises the best score.
    NumberSave::Save(1, 3, 1, 55);
    EXPECT_EQ(NumberSave::GetStars(1, 3), 2);
    NumberSave::Save(1, 3, 3, 10);
    EXPECT_EQ(NumberSave::GetStars(1, 3), 3);
    EXPECT_EQ(NumberSave::GetBestScore(1, 3), 55);

    EXPECT_TRUE(NumberSave::Unlock(2, 1));
    // The first call moved the newest level on to 2, so level 1 can't open another.
    EXPECT_FALSE(NumberSave::Unlock(2, 1));
    EXPECT_FALSE(NumberSave::Unlock(2, Course(2).size()));
    EXPECT_FALSE(NumberSave::Unlock(0, 1));
    EXPECT_EQ(NumberSave::GetMultiplicationMaxLevel(), 2);
    EXPECT_EQ(NumberSave::GetPlusMaxLevel(), 1);
}

} // namespace
} // namespace Zelto::Card::Number
