/*
 * Checks the rules by which feeding earns album cards, opens areas of the map and fills an animal
 * up for a while. The tests write straight into the saved progress, call a rule and read back both
 * its result and what it changed there. The save is loaded before each test, since the rules work
 * on that shared state.
 */
#include "games/animalmath/zoo/zoo_rules.h"
#include "tests/support/backend_test.h"

namespace AnimalMath {
namespace {

class ZooRules : public BackendTest
{
protected:
    ZooRules() { AnimalSave::Load(); }
};

TEST_F(ZooRules, CardsAreEarnedOnceAndThoseForAdultsFirst)
{
    SaveLevelData& progress = AnimalSave::Progress();
    // An area has twenty slots, four to a species. Slots 36 to 39 are thus the grassland's species
    // 4, which earns the adult card with two counts of 3. Slots 24 to 27 are its species 1, whose
    // times 3, 3, 3, 1 earn a card, while 3, 3, 3, 0 in slots 20 to 23 earn none.
    progress.animalFeedCount[20] = 2;
    progress.animalFeedCount[37] = progress.animalFeedCount[38] = 3;
    std::ranges::copy(std::array{3, 3, 3, 0, 3, 3, 3, 1}, progress.animalFeedTimes.begin() + 20);

    EXPECT_THAT(EarnCards(Area::Rainforest), testing::IsEmpty());
    EXPECT_THAT(EarnCards(Area::Grassland),
                testing::ElementsAre(AlbumCard{4, AlbumCard::Adult}, AlbumCard{1, AlbumCard::WellFed}));
    EXPECT_THAT(EarnCards(Area::Grassland), testing::IsEmpty());
    EXPECT_THAT(progress.collectGetTimes, testing::ElementsAre(0, 2, 0));
    EXPECT_EQ(progress.animalCollect[36] + progress.animalCollect[25], 2);
}

TEST_F(ZooRules, TheMapOpensOneAreaAtATimeOnceEverySpeciesBeforeItWasFed)
{
    AnimalSave::SetGameLevel(GameLevel::Addition);
    std::array<int, kSlotCount>& counts = AnimalSave::Progress().animalFeedCount;
    counts.fill(1);
    // Slots 16 to 19 are the last species before the grassland. One fed slot of the four, 18, is
    // enough below.
    std::fill_n(counts.begin() + 16, 4, 0);
    CheckUnlockMap();
    EXPECT_FALSE(AnimalSave::GetPlusUnlockGrassland());

    counts[18] = 1;
    CheckUnlockMap();
    EXPECT_TRUE(AnimalSave::GetPlusUnlockGrassland());
    EXPECT_FALSE(AnimalSave::GetPlusUnlockDesert());

    // Nothing was fed in between: the desert was held back only because one call opens one area.
    CheckUnlockMap();
    EXPECT_TRUE(AnimalSave::GetPlusUnlockDesert());
    // The addition level keeps its own unlocks, so the other level's grassland stays shut.
    EXPECT_FALSE(AnimalSave::GetUnlockGrassland());
}

TEST_F(ZooRules, VisitsAreForgottenAfterHalfAnHour)
{
    SaveLevelData& progress = AnimalSave::Progress();
    progress.animalFeedFullCounts[7] = 2;
    progress.animalFeedTimeStamp[7] = AnimalMathTools::GetTimeStamp() - 1800;
    EXPECT_FALSE(CheckFullFeed(7));

    // At exactly 1800 seconds the visits still count; one second more clears them.
    --progress.animalFeedTimeStamp[7];
    EXPECT_TRUE(CheckFullFeed(7));
    EXPECT_EQ(progress.animalFeedFullCounts[7], 0);
}

} // namespace
} // namespace AnimalMath
