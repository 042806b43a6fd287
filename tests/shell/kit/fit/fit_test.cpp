/*
 * Checks how layouts adapt to the screen: moving below a notch, shrinking together on a wide 4:3
 * screen, and choosing between a frame and colliders on tall ones. Each test sets the screen size,
 * builds a small scene from text, runs frames so the components can act, and compares positions or
 * counts.
 */
#include "engine/device/screen.h"
#include "engine/physics/collider.h"
#include "foundation/app/host_values.h"
#include "foundation/prelude.h"
#include "tests/support/engine_test.h"

namespace Zelto {

using ScreenFit = EngineTest;

TEST_F(ScreenFit, ANotchLowersEachChildOnceAsItsAnchorsSay)
{
    SetScreen({750, 1334});
    HostValues::DEVICE_NOTCH_HEIGHT = 50; // 100 canvas units
    const Ref<Object> canvas = Scene::Build(R"(Canvas [Canvas] [Zelto.NotchCompat]
  Top anchor=top size=10,10
  Middle size=10,10
  Bottom anchor=bottom size=10,10
  Stretched fill
  Between anchor=.5,.8 size=10,400
  Exempt anchor=top size=10,10 [Zelto.AntiNotchCompat]
  Own anchor=top size=10,10 [Zelto.NotchCompat _ApplyToSelf]
    Inner anchor=top size=10,10)");
    const auto edges = [&](const char* path) {
        return Vec2{canvas->Get(path)->OffsetMin().y, canvas->Get(path)->OffsetMax().y};
    };
    // The numbers are the falls of the bottom and top edges. An item anchored at the top falls the
    // full 100, one in the middle half of that, and one at the bottom stays. A stretched item
    // keeps its bottom edge and loses height. Inner is measured against Own, which has already
    // fallen, so its own offsets must not change.
    const std::tuple<const char*, float, float> drops[] = {
        {"Top", 100, 100},   {"Middle", 50, 50}, {"Bottom", 0, 0},  {"Stretched", 0, 100},
        {"Between", 0, 100}, {"Exempt", 0, 0},   {"Own", 100, 100}, {"Own/Inner", 0, 0},
    };
    // The edges are noted before any frame runs, while the layout is still as written. Two frames
    // follow, so a component that lowered its children on each frame would show up as a double
    // fall.
    std::map<std::string, Vec2> before;
    for (const auto& [path, bottom, top] : drops)
        before[path] = edges(path);
    RunFrames(2);
    for (const auto& [path, bottom, top] : drops) {
        EXPECT_NEAR(before[path].x - edges(path).x, bottom, 0.01) << path;
        EXPECT_NEAR(before[path].y - edges(path).y, top, 0.01) << path;
    }
}

TEST_F(ScreenFit, OnALyingScreenOfFourToThreeWhatGrowsDrawsTogether)
{
    SetScreen({2732, 2048});
    const Ref<Object> canvas = Scene::Build(R"(Canvas [Canvas]
  Page at=0,300 [Zelto.FitsScreen lyingShift=-1000,0 lyingScale=1.5]
    Picture at=100,0 [Zelto.FitsScreen lyingScale=1.2]
  Parked at=0,-2000 [Zelto.FitsScreen lyingScale=1.5]
  Button at=0,300 [Zelto.FitsScreen lyingShift=-1000,0])");
    // The factor by which the canvas is narrower than 4268 units. Growing items are drawn together
    // by it, and the assertion makes sure that it differs clearly from 1.
    const float share = CanvasSize().x / 4268;
    ASSERT_LT(share, 0.9f);
    const auto expectAt = [&](const char* path, float x, float y) {
        EXPECT_NEAR(canvas->Get(path)->AnchoredPosition().x, x, 0.01) << path;
        EXPECT_NEAR(canvas->Get(path)->AnchoredPosition().y, y, 0.01) << path;
    };
    // The page grows when lying, so shift, height and scale all take the factor: 300 becomes 300 *
    // share, and 1.5 becomes 1.5 * share.
    expectAt("Page", -1000 * share, 300 * share);
    EXPECT_NEAR(canvas->Get("Page")->Scale().x, 1.5f * share, 0.001f);
    // The picture keeps its own position, because it already moves and shrinks with the page
    // around it.
    expectAt("Page/Picture", 100, 0);
    expectAt("Parked", 0, -2000);
    // The button has a shift but no lyingScale, so it moves the full -1000 and its height stays
    // 300.
    expectAt("Button", -1000, 300);

    // Back upright, the page must return to the position and scale it was built with, with nothing
    // left of the lying layout.
    SetScreen({2048, 2732});
    RunFrames(1);
    expectAt("Page", 0, 300);
    EXPECT_NEAR(canvas->Get("Page")->Scale().x, 1, 0.001f);
}

TEST_F(ScreenFit, OnlyAScreenTallerThanTheReferenceKeepsTheFrameInsteadOfTheColliders)
{
    // One pixel decides: 2668 is not yet tall for a width of 1500, and 2669 is. A lying screen
    // never counts as tall here.
    const std::pair<ScreenSize, bool> cases[] = {{{1500, 2668}, false}, {{1500, 2669}, true}, {{2400, 1080}, false}};
    for (const auto& [size, isTall] : cases) {
        SetScreen(size);
        const Ref<Object> walls = Scene::Build("Walls [Zelto.ScreenTool Frame=Left,Right] [BoxCollider] [BoxCollider]\n"
                                               "  Left\n  Right\n  Floor [BoxCollider]");
        RunFrames(1);
        // On a tall screen Left and Right stay beside Floor and just Floor's collider is left.
        // Otherwise the two frame parts go, and the two colliders on the walls remain along with
        // Floor's.
        EXPECT_EQ(walls->ChildCount(), isTall ? 3 : 1) << size.height;
        EXPECT_EQ(walls->AllInTree<BoxCollider>().size(), isTall ? 1 : 3) << size.height;
    }
}

} // namespace Zelto
