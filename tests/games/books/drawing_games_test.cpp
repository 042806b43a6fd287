#include "engine/scene/template.h"
#include "games/books/frame/colour/color_game.h"
#include "games/books/frame/colour/color_result_dialog.h"
#include "games/books/frame/dots/line_panel.h"
#include "tests/support/engine_test.h"

namespace Zelto::PictureBook {
namespace {

using testing::ElementsAre;

TEST(DrawingGames, ALineNeedsMoreThanTwoThirdsAndScoresAreBroughtToLength)
{
    EXPECT_THAT(LinePanel::Judge({0.6666667f, 0.667f}, 3), ElementsAre(false, true, false));
    EXPECT_THAT(LinePanel::Judge({1, 1, 1}, 2), ElementsAre(true, true));
    EXPECT_THAT(LinePanel::Judge({}, 1), ElementsAre(false));
}

TEST(DrawingGames, EachAreaGetsTheScoreOfItsBlock)
{
    BookPage page;
    page.questionLevel1 = {{.validAreaIDList = {1, 2}}, {.validAreaIDList = {3}}};
    page.validArea.resize(4);
    EXPECT_THAT(ColorGame::ScoresOfAreas(page, {0.8f, 0.3f, 1}), ElementsAre(0.8f, 0.8f, 0.3f, 0));
    EXPECT_THAT(ColorGame::ScoresOfAreas(page, {0.8f}), ElementsAre(0.8f, 0.8f, 0, 0));
    page.validArea.resize(1);
    EXPECT_THAT(ColorGame::ScoresOfAreas(page, {0.8f, 0.3f}), ElementsAre(0.8f));
}

TEST(DrawingGames, ThePageScrollsNoFurtherThanItsEnds)
{
    const struct
    {
        float x, window, scroll;
    } cases[] = {{0.1f, 1000, 500}, {0.4f, 1000, 200}, {0.9f, 1000, -500}, {0, 2400, 0}};
    for (const auto& [x, window, scroll] : cases)
        EXPECT_NEAR(DrawingPanel::ComputeScrollX(x, 2000, window), scroll, 0.01) << x;
}

TEST(DrawingGames, AColouringIsHungAtItsAnswersPlace)
{
    const Rect place = ColorResultDialog::PlaceInBackground({{0.2f, 0.1f}, {0.6f, 0.1f}, {0.6f, 0.5f}}, {1000, 800});
    EXPECT_LT(Length(place.Center() - Vec2{400, -240}), 0.01);
    EXPECT_LT(Length(place.Size() - Vec2{400, 320}), 0.01);
}

using PathDrawerTest = EngineTest;

TEST_F(PathDrawerTest, LaysPiecesAlongTheWayAndClearsOnlyTheBadOnes)
{
    const Ref<PathDrawer> drawer = Template::Load("Books/Drawing/PathDrawer")->Copy()->Get<PathDrawer>();
    drawer->DrawSinglePath({10, 10}, {-190, 10}, 1, true);
    drawer->DrawSinglePath({0, 0}, {0, 100}, 1, false);
    drawer->DrawSignInRoadCenter({0, 0}, {0, 100});
    drawer->Start(drawer->DrawFootPrint({0, 0}, {200, 0}, 0.9f));
    RunSeconds(1.1);

    EXPECT_NEAR(drawer->Get("tmpLineGood")->Size().y, 200, 0.01);
    EXPECT_NEAR(drawer->Get("tmpLineGood")->Angles().z, 90, 0.01);
    EXPECT_EQ(drawer->Get("tmpDisconnectSign")->AnchoredPosition(), (Vec2{0, 50}));
    const Ref<Object> trail = drawer->Get("tmpFootParent");
    ASSERT_EQ(trail->ChildCount(), 3);
    EXPECT_GT(trail->Child(0)->WorldPosition().x, trail->Child(2)->WorldPosition().x);

    drawer->ClearAllBadRoads();
    EXPECT_FALSE(drawer->Find("tmpLineBad") || drawer->Find("tmpDisconnectSign"));
    EXPECT_TRUE(drawer->Find("tmpLineGood") && drawer->Find("tmpFootParent"));
}

} // namespace
} // namespace Zelto::PictureBook
