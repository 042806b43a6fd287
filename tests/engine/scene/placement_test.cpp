/*
 * Checks how sizes and positions follow from anchors, parents and the screen, and in which order
 * canvases are drawn. Results are read straight after a change, with no frame in between, so
 * placement has to be up to date at once. A world unit is 266.8 canvas units.
 */
#include "engine/device/screen.h"
#include "engine/ui/canvas.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

using Rectangles = EngineTest;

// Compares x and y alone, so it takes both Vec2 and Vec3.
MATCHER_P2(IsAt, x, y, "")
{
    *result_listener << "which is " << arg.x << ", " << arg.y;
    return std::abs(arg.x - x) < 0.01 && std::abs(arg.y - y) < 0.01;
}

} // namespace

// The canvas has the screen's ratio of 2 to 1. Panel leaves 100 and 50 free on each side, 5336 -
// 200 = 5136 and 2668 - 100 = 2568, and Corner lies half of that from its centre.
TEST_F(Rectangles, FollowTheScreenAtOnce)
{
    const Ref<Object> canvas = Scene::Build("Canvas [Canvas]\n  Panel fill=100,50\n    Corner anchor=top-right");

    SetScreen({2000, 1000});

    EXPECT_THAT(canvas->Size(), IsAt(5336, 2668));
    EXPECT_THAT(canvas->Get("Panel")->Size(), IsAt(5136, 2568));
    EXPECT_THAT(canvas->Get("Panel/Corner")->LocalPosition(), IsAt(2568, 1284));
    EXPECT_THAT(canvas->Get("Panel/Corner")->WorldPosition(), IsAt(2568 / 266.8, 1284 / 266.8));
}

// Without a canvas above it, Inner ignores both its own size and its group's position. Its stated
// size of 100 has to return once it stands under Outer.
TEST_F(Rectangles, ACanvasFillsTheScreenWheneverNoOtherStandsAboveIt)
{
    const Ref<Object> outer = Scene::Build("Outer [Canvas]");
    const Ref<Object> group = Scene::Build("Group at=3,3\n  Inner size=100,100 [Canvas]\n    Top anchor=top");
    const Ref<Object> inner = group->Get("Inner");
    EXPECT_EQ(inner->Size(), CanvasSize());
    EXPECT_THAT(inner->Get("Top")->WorldPosition(), IsAt(0, 5));

    group->SetParent(outer, Keep::Local);
    EXPECT_THAT(inner->Size(), IsAt(100, 100));

    inner->SetParent(nullptr);
    EXPECT_EQ(inner->Size(), CanvasSize());
    inner->SetParent(outer);
    EXPECT_THAT(inner->Scale(), IsAt(1, 1));
}

// The left offset passes the right edge, so the width is 400 - 500 = -100. With the pivot at the
// left, the local x is -200 + 500 = 300, and y is the middle of -80 and 100, which is 10.
TEST_F(Rectangles, OffsetsMayCrossAndAllViewsAgree)
{
    const Ref<Object> layer = Scene::Build("Parent size=400,200\n  Layer fill pivot=left")->Get("Layer");

    layer->SetOffsetMin({500, 20});

    EXPECT_THAT(layer->Size(), IsAt(-100, 180));
    EXPECT_THAT(layer->OffsetMax(), IsAt(0, 0));
    EXPECT_THAT(layer->AnchoredPosition(), IsAt(500, 10));
    EXPECT_THAT(layer->LocalPosition(), IsAt(300, 10));
}

TEST_F(Rectangles, ANewParentKeepsTheWorldPlacementOrTheLocalOne)
{
    const Ref<Object> canvas = Scene::Build(R"(
Canvas [Canvas]
  Plain at=-70,10 scale=0.5
  Turned at=100,50 scale=2 turn=30
  Mirrored at=5,5 turn=0,180,0 scale=1,1,0
  Thing at=30,40 turn=-10)");
    const Ref<Object> thing = canvas->Get("Thing");
    const Vec2 corner = thing->ToWorld() * Vec2{200, 300};

    // Errors would add up, as the thing passes from parent to parent; "." is the canvas itself,
    // where the turn of -10 reads as 350.
    for (const char* parent : {"Plain", "Turned", "Mirrored", "."}) {
        thing->SetParent(canvas->Get(parent));
        EXPECT_THAT((thing->ToWorld() * Vec2{200, 300}), IsAt(corner.x, corner.y)) << parent;
    }
    EXPECT_NEAR(thing->Angles().z, 350, 0.01);

    thing->SetParent(canvas->Get("Turned"), Keep::Local);
    EXPECT_THAT(thing->AnchoredPosition(), IsAt(30, 40));
    EXPECT_THROW(canvas->SetParent(thing), Failure);
}

// After the half turn the object's own x axis points left. One world unit is 266.8, and the scale
// of 3 must not enter into it.
TEST_F(Rectangles, AHalfTurnMirrorsAndAQuarterTurnHides)
{
    const Ref<Object> figure = Scene::Build("Canvas [Canvas]\n  Figure turn=0,180,0 scale=3")->Get("Figure");

    figure->MoveAlongOwnAxes({1, 0});
    EXPECT_THAT(figure->LocalPosition(), IsAt(-266.8, 0));
    EXPECT_EQ(figure->Angles().y, 180);

    figure->SetAngles({0, 90, 0});
    EXPECT_EQ(figure->ToWorld().Determinant(), 0);
}

// Raised has its own order and comes after Second, although it stands under First. Plain has none
// and is not listed, nor is the hidden canvas. Being kept puts Kept last, though it was built
// first.
TEST_F(Rectangles, CanvasesAreDrawnByKeepingThenOrderThenPlace)
{
    Scene::KeepAcrossLoads(*Scene::Build(R"(
Kept [Canvas]
First [Canvas]
  Raised [Canvas hasOwnOrder sortingOrder=1]
  Plain [Canvas]
Hidden hidden [Canvas]
Second [Canvas])"));

    std::vector<std::string> names;
    for (const Ref<Canvas>& canvas : CanvasesInDrawOrder())
        names.push_back(canvas->object().name);

    EXPECT_THAT(names, testing::ElementsAre("First", "Second", "Raised", "Kept"));
}

} // namespace engine
