/*
 * Checks how laid cards are judged: against a food order, as a food card joined to a number card,
 * and on the fields of an addition board. Cards are built from a type and a centre point, handed
 * to a reading function as a group, and the flags and values of the reading are compared with the
 * expected ones. The marks on wrong food are worked out from a finished reading, so they are
 * tested after it. A last test covers the rounding of durations.
 */
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/feed_judge.h"
#include "games/animalmath/plus/plus_judge.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace AnimalMath {
namespace {

using enum MathCardType;

class AnimalMathJudges : public EngineTest
{
protected:
    static constexpr int kBanana = 0, kFish = 8;

    // Makes a card 0.19 wide and 0.14 high around its centre, in fractions of the picture. The
    // default centre gives a box from (0.405, 0.43) to (0.595, 0.57), which lies on the board.
    static MathCard Card(MathCardType type, float x = 0.5f, float y = 0.5f)
    {
        return {type, {x - 0.095f, y - 0.07f, x + 0.095f, y + 0.07f}};
    }
    // Puts all cards on the same spot, so that only their types and number can decide the result.
    static MathCards Heap(const std::vector<MathCardType>& types)
    {
        MathCards cards;
        for (const MathCardType type : types)
            cards.push_back(Card(type));
        return cards;
    }

    RecordingHost host;
};

TEST_F(AnimalMathJudges, FoodCardsAreCountedAndWhatIsWrongIsMarked)
{
    const Order feeding = {{kBanana, 3}}, addition = {{kBanana, 2}, {kFish, 1}};
    const struct
    {
        const Order& order;
        std::vector<MathCardType> cards;
        ErrorReason reason;
        // One mark for each food on the plate, in the plate's order and not the order of laying: a
        // fish laid before three bananas is marked in the last place. An order of two foods
        // reports wrongNumber where an order of one reports tooFew or tooMany. It also lets a
        // spare cherry pass once both amounts are met, while a spare fish spoils the order for
        // bananas alone.
        std::vector<bool> marks;
    } cases[] = {
        {feeding, {BANANA, BANANA, BANANA}, {}, {0, 0, 0}},
        {feeding, {BANANA, BANANA}, {.tooFew = true}, {0, 0}},
        {feeding, {BANANA, BANANA, BANANA, BANANA}, {.tooMany = true}, {0, 0, 0, 1}},
        {feeding, {FISH, BANANA, BANANA, BANANA}, {.wrongCard = true, .wrongFood = true}, {0, 0, 0, 1}},
        {feeding, {FISH}, {.wrongFood = true, .tooFew = true}, {1}},
        {addition, {BANANA, FISH, BANANA, CHERRY}, {}, {0, 0, 0, 0}},
        {addition, {BANANA, FISH, FISH}, {.wrongNumber = true}, {0, 0, 0}},
        {addition, {CHERRY, BANANA}, {.wrongCard = true, .wrongFood = true, .wrongNumber = true}, {0, 1}},
    };
    // The row must be taken by reference, because its address minus the table's start gives the
    // row number for the trace.
    for (const auto& it : cases) {
        SCOPED_TRACE(&it - cases);
        const FeedReading reading = ReadFoodCards(Heap(it.cards), it.order);
        EXPECT_EQ(reading.errorReason, it.reason);
        EXPECT_EQ(reading.isRight, it.reason == ErrorReason());
        EXPECT_EQ(GetShowHighFood(reading.plate, it.order, reading.errorReason), it.marks);
    }
}

// A card at x 0.1 or 0.9 lies beside the board. Food or a number there leaves a right answer
// right, but a dot there makes the cards unusable, as a zero does on the board. If the ordered
// food lies beside the board and a wrong one on it, besideField is set.
TEST_F(AnimalMathJudges, BesideTheBoardOnlyACountingCardMatters)
{
    const Order order = {{kBanana, 1}};
    EXPECT_TRUE(ReadFoodCards({Card(BANANA), Card(FISH, 0.1f), Card(TWO, 0.9f)}, order).isRight);
    EXPECT_TRUE(ReadFoodCards({Card(BANANA), Card(DOT, 0.1f)}, order).hasUnusableCards);
    EXPECT_TRUE(ReadFoodCards({Card(BANANA), Card(ZERO)}, order).hasUnusableCards);
    EXPECT_TRUE(ReadFoodCards({Card(FISH), Card(BANANA, 0.1f)}, order).errorReason.besideField);
}

TEST_F(AnimalMathJudges, APairCountsOnlyWhenJoined)
{
    const struct
    {
        MathCards cards;
        bool isUnusable;
        std::vector<int> plate;
        ErrorReason reason;
    } cases[] = {
        {{Card(THREE, 0.36f, 0.7f), Card(BANANA, 0.5f, 0.7f), Card(TWO, 0.5f, 0.9f)},
         false,
         {kBanana, kBanana, kBanana},
         {}},
        {{Card(BANANA), Card(TWO, 0.5f, 0.62f)}, false, {kBanana, kBanana}, {.wrongNumber = true}},
        {{Card(FISH), Card(THREE, 0.7f, 0.6f)}, false, {kFish, kFish, kFish}, {.wrongFood = true}},
        {{Card(BANANA, 0.3f), Card(THREE, 0.7f)}, false, {}, {}},
        {{Card(BANANA, 0.65f), Card(TWO, 0.84f)}, false, {kBanana, kBanana}, {.wrongNumber = true}},
        {{Card(BANANA, 0.65f), Card(TWO, 0.84f), Card(THREE, 0.3f)}, true, {}, {.tooMany = true}},
        {{Card(BANANA, 0.5f, 0.7f), Card(TWO, 0.3f, 0.92f), Card(THREE, 0.6f, 0.92f)}, false, {}, {}},
        {{Card(BANANA), Card(ZERO, 0.64f)}, true, {}, {.wrongCard = true}},
        {{Card(BANANA), Card(BANANA, 0.64f)}, true, {}, {.tooMany = true}},
        {{Card(ONE), Card(TWO, 0.64f)}, true, {}, {.tooMany = true}},
        {{Card(DOT)}, true, {}, {.wrongCard = true}},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(&it - cases);
        const FeedReading reading = ReadCardPair(it.cards, {kBanana, 3});
        EXPECT_EQ(reading.hasUnusableCards, it.isUnusable);
        EXPECT_EQ(reading.plate, it.plate);
        EXPECT_EQ(reading.errorReason, it.reason);
        // Only the first row fulfils the order for three bananas. The rows with an empty plate and
        // no error are not right either, so isRight says more than the absence of errors.
        EXPECT_EQ(reading.isRight, &it == cases);
    }
}

TEST_F(AnimalMathJudges, EachFieldOfTheAdditionBoardTakesOneKindOfCard)
{
    using enum PlusGameMode;
    const auto left = [](MathCardType type) { return Card(type, 0.3f, 0.4f); };
    const auto right = [](MathCardType type) { return Card(type, 0.7f, 0.4f); };
    const auto below = [](MathCardType type) { return Card(type, 0.5f, 0.8f); };

    // Two dots on the left count as 2, and the ten below is read as the sum. The fish in the
    // middle must not set hasWrongKind.
    const PlusReading dots = ReadPlusBoard({left(DOT), right(DOT), left(DOT), below(TEN), Card(FISH)}, CountingCards);
    EXPECT_EQ(std::tuple(dots.addends[0].value, dots.addends[1].value, dots.sum.value, dots.hasWrongKind),
              std::tuple(2, 1, 10, false));
    // Number cards in one field are added up: 3 + 2 = 5. The zero is checked by its card count,
    // since its value alone would look like an empty field.
    const PlusReading numbers = ReadPlusBoard({left(THREE), left(TWO), right(ZERO)}, NumberCards);
    EXPECT_EQ(std::tuple(numbers.addends[0].value, numbers.addends[1].cards, numbers.sum.cards, numbers.hasWrongKind),
              std::tuple(5, 1, 0, false));

    EXPECT_TRUE(ReadPlusBoard({left(ONE), left(DOT)}, CountingCards).hasWrongKind);
    EXPECT_TRUE(ReadPlusBoard({below(DOT)}, CountingCards).hasWrongKind);
    EXPECT_TRUE(ReadPlusBoard({right(DOT), right(ONE)}, NumberCards).hasWrongKind);
}

TEST_F(AnimalMathJudges, DurationsAreReportedInSteps)
{
    // Whole seconds below the step of 3 stay as they are, so 2999 ms gives 2. From there on the
    // result is the end of the step that has begun: 3 s and 5 s give 6, and 6 s gives 9. The limit
    // of 60 cuts off the 123 that 120 s would give.
    const std::pair<int, int> cases[] = {{2999, 2}, {3000, 6}, {5999, 6}, {6000, 9}, {120'000, 60}};
    for (const auto& [milliseconds, reported] : cases)
        EXPECT_EQ(Commons::RoundedDuration(milliseconds, 3, 60), reported);
}

} // namespace
} // namespace AnimalMath
