/*
 * Checks things that slide: buttons that enter from a side, the game's back button that fades when
 * left alone, and a scroll view that scales its pages and settles on one of them. The buttons are
 * tested by position and by whether they can be clicked while time passes. The pager tests lay out
 * a view with a given number of pages, as wide as the view itself, and then drag it.
 */
#include "foundation/app/app.h"
#include "shell/kit/game_navi_back_button.h"
#include "shell/kit/scale_page_scroll_view.h"
#include "tests/support/engine_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

using Sliding = EngineTest;

TEST_F(Sliding, ComesFromItsSideAndRestsBelowTheNotch)
{
    // Set before the objects are built, so that they find the notch when they work out their
    // places.
    HostValues::DEVICE_NOTCH_HEIGHT = 50;
    const float notch = App::GetNotchHeight();
    ASSERT_GT(notch, 0);
    // Start and rest for each direction, 800 units apart on one axis: direction 0 goes from 20 -
    // 800 = -780 to 20, and direction 2 from 10 - 800 = -790 to 10. Direction 1 alone is lowered
    // by the notch, at both ends.
    const std::pair<Vec2, Vec2> ways[] = {
        {{10, -780}, {10, 20}}, {{10, 820 - notch}, {10, 20 - notch}}, {{-790, 20}, {10, 20}}, {{810, 20}, {10, 20}}};
    for (int direction = 0; direction < 4; ++direction) {
        const Ref<Object> object =
            Scene::Build(fmt::format("A at=10,20 [Zelto.SlideButton _Direction={} _PlayOnCreate] [Button]", direction));
        EXPECT_EQ(object->AnchoredPosition(), ways[direction].first);
        EXPECT_TRUE(object->Get<Button>()->clickable);
        RunSeconds(2);
        EXPECT_EQ(object->AnchoredPosition(), ways[direction].second);
    }
}

TEST_F(Sliding, AButtonIsLockedOnItsWayAndDoesNothingWhileHidden)
{
    const auto slide = Scene::Build("A [Zelto.SlideButton]\n  B hidden [Button]")->Get<SlideButton>();
    const auto button = slide->Get<Button>("B");
    int callbacks = 0;
    slide->Dismiss(Unowned([&] { ++callbacks; }));
    // The slide lasts 2 seconds and keeps the button locked until it ends. The button counts
    // although it is a hidden child.
    RunSeconds(1.9);
    EXPECT_FALSE(button->clickable);
    RunSeconds(0.1);
    EXPECT_TRUE(button->clickable);

    slide->SetActive(false);
    // Ignored while the object is inactive: the callback does not run and the place stays where
    // Dismiss left it.
    slide->Show(Unowned([&] { ++callbacks; }));
    RunSeconds(3);
    EXPECT_EQ(callbacks, 1);
    EXPECT_EQ(slide->object().AnchoredPosition().y, -800);
}

TEST_F(Sliding, TheGameBackButtonFadesFiveSecondsAfterTheLastTouch)
{
    const Ref<Object> object = Scene::Build("Canvas [Canvas]\n  Back use=App/Kit/GameBackButton")->Get("Back");
    const auto back = object->Get<GameNaviBackButton>();
    // Demands full opacity, so a fade that has just begun already counts as gone.
    const auto isThere = [object] { return !Finger::WhyNotTappable(object) && object->Get<Image>()->color.a == 1; };
    EXPECT_FALSE(isThere());

    back->Show();
    // After Show the button stays about 7 seconds; 0.3 seconds later it has begun to fade.
    RunSeconds(6.9);
    EXPECT_TRUE(isThere());
    RunSeconds(0.3);
    EXPECT_FALSE(isThere());

    back->Appear(); // In the middle of the fade.
    RunSeconds(3);
    EXPECT_TRUE(isThere());
    // Comes 3 seconds into the wait and starts it again: the button is still there 4.9 seconds
    // later, and fully faded after 5.5.
    back->Appear();
    RunSeconds(4.9);
    EXPECT_TRUE(isThere());
    RunSeconds(0.6);
    EXPECT_EQ(object->Get<Image>()->color.a, 0);
    EXPECT_FALSE(object->Get<Button>()->clickable);
}

class Pager : public EngineTest
{
protected:
    static Ref<ScrollView> Lay(int pages)
    {
        std::string text = R"(
Canvas [Canvas]
  View size=1000,400 [Image] [ScrollView horizontal] [Zelto.ScalePageScrollView]
    Viewport fill
      Content anchor=left pivot=left [RowLayout] [FitToContent width]
)";
        for (int page = 0; page < pages; ++page)
            text += fmt::format("        Page{} size=1000,400\n", page);
        const auto view = Scene::Build(text)->Get<ScrollView>("View");
        // One frame for the layout to place the pages and size the content.
        RunFrames(1);
        return view;
    }
};

TEST_F(Pager, ScalesThePagesAndGlidesToTheNearest)
{
    const Ref<ScrollView> view = Lay(3);
    const auto expectScales = [view](std::vector<float> scales) {
        for (int page = 0; page < 3; ++page)
            EXPECT_NEAR(view->content->Child(page)->Scale().x, scales[page], 1e-3) << page;
    };
    // Three pages of 1000 in a view of 1000 leave 2000 to scroll, so 0.25 is 500, halfway between
    // pages 0 and 1. A page has scale 1 in the middle and 0.6 a whole page away, so both get 0.8.
    // The tie goes to the lower page.
    view->SetNormalisedX(0.25f);
    RunFrames(1);
    expectScales({0.8f, 0.8f, 0.6f});
    EXPECT_EQ(view->Get<ScalePageScrollView>()->CaculateMinDistancePage(), 0);

    // Leaves the tie towards page 1, so the view glides on to 0.5.
    DragOn("View", {-100, 0});
    RunSeconds(0.3);
    EXPECT_NEAR(view->NormalisedPosition().x, 0.5, 1e-4);
    expectScales({0.6f, 1, 0.6f});

    // Further than the pages reach, so it ends on the last one.
    DragOn("View", {-1500, 0});
    expectScales({0.6f, 0.6f, 1});
}

TEST_F(Pager, IsInertWithOnePageOrNone)
{
    Lay(0);
    DragOn("View", {-100, 0});
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());
    Lay(1);
    // With one page the message comes without any drag; with none there is no message at all.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("只有一页不用滚动"));
}

} // namespace
} // namespace Zelto
