#include "games/books/frame/find/find_rules.h"

#include "games/books/detective/find/game_find.h"
#include "games/books/nature/find/game_find_ui_controller.h"
#include "tests/support/engine_test.h"

namespace Zelto::PictureBook {
namespace {

TEST(FindRules, TheMagnifierOutlastsALostFingerAndWaitsForOneThatReturns)
{
    // A digit is a finger at that x, a dot none. The oldest comes first.
    const std::pair<std::string_view, char> cases[] = {
        {"1", '1'},     {"1.", '.'},    {".1.2", '2'},   {"12345", '5'},  {"12.45", '.'},
        {"1....", '1'}, {"12.4.", '4'}, {"1.....", '.'}, {".23456", '6'},
    };
    for (const auto& [samples, expected] : cases) {
        FingerQueue queue;
        for (const char sample : samples)
            queue.InsertFingerPosition(sample == '.' ? FingerQueue::Sample() : Point2f{float(sample), 0});
        const FingerQueue::Sample finger = queue.GetFingerPosition();
        EXPECT_EQ(finger ? char(finger->x) : '.', expected) << samples;
    }
}

TEST(FindRules, ATipLightsTheThingsCellAlsoAtThePagesEdge)
{
    const std::tuple<Difficulty, Point2f, TipRules::Cell> cases[] = {
        {Difficulty::Simple, {0.99f, 0.6f}, {1, 2}},   {Difficulty::Simple, {1, 1}, {1, 3}},
        {Difficulty::Medium, {0.2f, 0.6f}, {0, 1}},    {Difficulty::Difficult, {0.6f, 0.3f}, {0, 0}},
        {Difficulty::Difficult, {0.6f, 0.5f}, {0, 1}}, {Difficulty::Simple, {NAN, INFINITY}, {0, 3}},
    };
    for (const auto& [difficulty, point, cell] : cases)
        EXPECT_EQ(TipRules::For(difficulty).CellOf(point), cell) << point.ToString();
}

TEST(FindRules, EverySecondTipAfterTheFirstTwoCostsAStar)
{
    std::string stars;
    for (int tips = 0; tips <= 8; ++tips)
        stars += std::to_string(StarsForTips(tips));
    EXPECT_EQ(stars, "333221100");
}

TEST(FindRules, TheNatureBooksThingsAreSpreadRoundThePage)
{
    const auto place = Nature::GameFindUIController::RoadPosition;
    EXPECT_EQ(place(0, 1), (Vec2{-530, 530}));
    EXPECT_EQ(place(2, 8), (Vec2{-530, -366}));
    EXPECT_EQ(place(3, 8), (Vec2{-224, -530}));
    EXPECT_EQ(place(7, 8), (Vec2{530, 530}));
}

struct NotedMoods : FindStatesWith<TOLV::FindIPState>
{
    std::vector<FindIPState> shown;
    void ShowMood(FindIPState mood) override { shown.push_back(mood); }
};

using FindMoods = EngineTest;

TEST_F(FindMoods, SoonAfterAChangeAHigherMoodWaitsAndALowerIsDropped)
{
    using enum TOLV::FindIPState;
    const Ref<NotedMoods> cat = Object::Make("States")->Add<NotedMoods>();
    cat->ChangeIPState(Guancha);
    cat->ChangeIPState(Daiji1);
    RunSeconds(2);
    EXPECT_THAT(cat->shown, testing::ElementsAre(Guancha));
    EXPECT_EQ(cat->ipState, Daiji1);

    cat->ChangeIPState(Daiji1);
    cat->ChangeIPState(Tanqi);
    RunSeconds(1.4);
    EXPECT_EQ(cat->shown.back(), Daiji1);
    RunSeconds(0.2);
    EXPECT_EQ(cat->shown.back(), Tanqi);
}

} // namespace
} // namespace Zelto::PictureBook
