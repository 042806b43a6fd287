/*
 * Builds small boxes from text and compares where their layouts put the children and how large the
 * boxes become. PlacesIn turns both into one line of text, so a whole arrangement is checked with
 * one comparison. Layouts work when the scene is built, when they are switched on and, after a
 * change, in the next frame.
 */
#include "engine/layout/layout.h"
#include "engine/ui/text.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

using LayingOut = EngineTest;

// Hidden children are left out. Adding 0 turns a negative zero into a plain one, which would
// otherwise be printed as "-0" and fail the comparison.
std::string PlacesIn(const Object& parent)
{
    std::string places = fmt::format("{}x{}:", parent.Size().x, parent.Size().y);
    for (const Ref<Object>& child : parent.Children())
        if (child->IsActive())
            places += fmt::format(" {},{}", child->LocalPosition().x + 0, child->LocalPosition().y + 0);
    return places;
}

TEST_F(LayingOut, PlacesTheShownChildrenFromTheUpperLeft)
{
    // Places are the children's middles, measured from the upper left, with y falling. B is hidden
    // and takes no room, and C counts with its full 60x80 despite its scale. Padding runs left,
    // bottom, right, top: in the third case the width is 5+100-10+60-10+20+5 = 170 and A's middle
    // lies at 2+20 = 22 below the top. In the fifth, two cells of 190 and a gap of 20 just fill
    // 400, so the third child wraps.
    const std::pair<const char*, const char*> cases[] = {
        {"[RowLayout spacing=10]", "400x300: 50,-20 140,-40 190,-10"},
        {"[RowLayout alignment=1,0.5 padding=0,0,20,0]", "400x300: 250,-150 330,-150 370,-150"},
        {"[RowLayout spacing=-10 padding=5,1,5,2] [FitToContent width height]", "170x83: 55,-22 125,-42 155,-12"},
        {"[ColumnLayout spacing=10 alignment=0.5,1] [FitToContent height]", "400x160: 200,-20 200,-90 200,-150"},
        {"[GridLayout cellSize=190,50 spacing=20,10]", "400x300: 95,-25 305,-25 95,-85"},
        {"[GridLayout cellSize=200,50 spacing=-130,0]", "400x300: 100,-25 170,-25 240,-25"},
        {"[GridLayout cellSize=100,50 columns=1] [FitToContent height]", "400x150: 50,-25 50,-75 50,-125"},
    };
    for (const auto& [layout, places] : cases) {
        const Ref<Object> box = Scene::Build(fmt::format(
            "Box pivot=top-left size=400,300 {}\n  A size=100,40\n  B size=500,500 hidden\n  C size=60,80 scale=0.5\n"
            "  D size=20,20",
            layout));
        EXPECT_EQ(PlacesIn(*box), places) << layout;
    }
}

TEST_F(LayingOut, FollowsChangesFromTheInsideOutWithinOneFrame)
{
    const Ref<Object> list = Scene::Build(R"(
List pivot=top size=400,0 [ColumnLayout] [FitToContent height]
  Row size=400,0 [RowLayout] [FitToContent height]
    Note size=400,0 [Text text=一 fontSize=60] [FitToContent height]
  Last size=400,100
)");
    const auto note = list->Get<Text>("Row/Note");
    // The text's new height has to pass through Note, Row and List in a single frame. Were the
    // outer ones laid out first, List would lag behind by a frame or more.
    note->text = "一\n二\n三";
    RunFrames(1);
    EXPECT_GT(note->PreferredHeight(), 180);
    EXPECT_FLOAT_EQ(list->Size().y, note->PreferredHeight() + 100);
    EXPECT_FLOAT_EQ(list->Get("Last")->LocalPosition().y, -note->PreferredHeight() - 50);
}

TEST_F(LayingOut, LeavesChildrenAloneWhileNothingChangesOrItIsOff)
{
    const Ref<Object> row =
        Scene::Build("Row pivot=top-left size=400,100 [RowLayout]\n  A size=100,100\n  B size=100,100");
    // A child moved by hand is no reason to lay out again, so it stays at 7,7.
    row->Get("A")->SetLocalPosition({7, 7});
    RunFrames(1);
    EXPECT_EQ(PlacesIn(*row), "400x100: 7,7 150,-50");

    row->Get<Layout>()->SetEnabled(false);
    // Reordering would normally move the children. With the layout off, just the order of the
    // listing changes, and switching it on places them at once, without a frame.
    row->Get("A")->MakeLast();
    RunFrames(1);
    EXPECT_EQ(PlacesIn(*row), "400x100: 150,-50 7,7");

    row->Get<Layout>()->SetEnabled(true);
    EXPECT_EQ(PlacesIn(*row), "400x100: 50,-50 150,-50");
}

} // namespace
} // namespace engine
