/*
 * Drags, flicks and taps a horizontal scroll view and checks where its content stands from frame
 * to frame. The fixture builds the view and counts its changes and the clicks on the button that
 * is the content itself, so a gesture can be told to be a tap or a drag. Positions go negative as
 * the content moves left. Several tests move the content from elsewhere, by a tween or a step, to
 * settle who wins within a frame.
 */
#include "engine/device/screen.h"
#include "engine/motion/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "tests/support/engine_test.h"
#include "tests/support/tapping.h"

namespace engine {
namespace {

/// The content rests between x = 0 and x = −4000.
class Scrolling : public EngineTest
{
protected:
    Scrolling()
    {
        // The content is 5000 wide in a view of 1000, which leaves 4000 to scroll. The overshoot
        // allows up to 200 beyond either end.
        Scene::Build(R"(
Canvas [Canvas]
  View size=1000,400 [ScrollView horizontal overshoot=200]
    Viewport fill [RectMask]
      Content anchor=left pivot=left size=5000,400 [Image] [Button]
)");
        mView = Scene::First<ScrollView>();
        mView->onChanged.Add({this, [this](Vec2) { ++mChangeCount; }});
        Scene::First<Button>()->onClick.Add({this, [this] { ++mClickCount; }});
        RunFrames(1);
    }

    float X() const { return mView->content->AnchoredPosition().x; }

    Ref<ScrollView> mView;
    int mChangeCount = 0, mClickCount = 0;
};

TEST_F(Scrolling, ATapMaySlipAsFarOnATabletThatLiesAndFartherAcross)
{
    const struct
    {
        Vec2 slip; // In hundredths of the screen's longer side.
        bool isTap;
    } cases[] = {{{1.5f, 0}, true}, {{2, 0}, false}, {{0, 3}, true}, {{0, 4}, false}};
    for (const ScreenSize size : {ScreenSize{1600, 2560}, ScreenSize{2560, 1600}}) {
        SetScreen(size);
        for (const auto& [slip, isTap] : cases) {
            mClickCount = 0;
            // The longer side is 2560 in both positions, so a hundredth is 25.6 pixels. Along the
            // scroll axis a slip of 1.5, or 38.4 pixels, is a tap and 2 is a drag; across it, 3 is
            // still a tap.
            Finger::Swipe(WorldToScreen({}), WorldToScreen({}) + slip * 25.6f, 0.1f, true);
            DrainInput();
            EXPECT_EQ(mClickCount, isTap) << size.width << ": " << slip.x << ", " << slip.y;
        }
    }
}

TEST_F(Scrolling, ADragMovesTheContentAlongItsAxisAndIsNoClick)
{
    std::string story;
    mView->onDragBegan.Add(Unowned([&] { story += "began "; }));
    mView->onDragEnded.Add(Unowned([&] { story += "ended"; }));

    DragOn("View", {-20, 0});
    EXPECT_EQ(mClickCount, 1) << "a finger that only rolls still taps";

    DragOn("View", {-400, 150});
    RunSeconds(1);
    EXPECT_NEAR(X(), -400, 0.1);
    EXPECT_EQ(mView->content->AnchoredPosition().y, 0);
    // 400 of the 4000 that can be scrolled.
    EXPECT_NEAR(mView->NormalisedPosition().x, 0.1, 1e-4);
    EXPECT_EQ(mClickCount, 1);
    EXPECT_EQ(story, "began ended");

    const Vec2 middle = WorldToScreen({});
    Input::PressPointer(middle, 1);
    Input::MovePointer(middle - Vec2{200, 0}, 1);
    RunSeconds(1);
    // Pointer 1 is still down and has dragged, but lies still. A second pointer ends that drag,
    // and its own tap counts as a click.
    Input::PressPointer(middle);
    Input::ReleasePointer(middle);
    DrainInput();
    EXPECT_EQ(story, "began endedbegan ended") << "The hand that lay still has made room.";
    EXPECT_EQ(mClickCount, 2);
}

TEST_F(Scrolling, AFlickGlidesOnAndComesToRestAtTheEnd)
{
    DragOn("View", {-400, 0}, 0.25f, true);
    EXPECT_NEAR(X(), -400, 0.1) << "in the frame of the release";
    RunSeconds(3);
    EXPECT_LT(X(), -1000);
    EXPECT_GT(X(), -1300);

    DragOn("View", {-1500, 0}, 0.1f, true);
    float farthest = 0;
    // The content is past the end for a short while only, so its position is read in each frame.
    for (int frame = 0; frame < 180; ++frame, RunFrames(1))
        farthest = std::min(farthest, X());
    EXPECT_LT(farthest, -4050);
    EXPECT_GE(farthest, -4200);
    EXPECT_NEAR(X(), -4000, 0.1);

    mChangeCount = 0;
    RunSeconds(1);
    EXPECT_EQ(mChangeCount, 0);
}

TEST_F(Scrolling, ATouchStopsTheGlide)
{
    DragOn("View", {-400, 0}, 0.25f, true);
    RunFrames(5);
    const float caught = X();
    TapOn("View");
    RunSeconds(1);
    EXPECT_EQ(X(), caught);
}

TEST_F(Scrolling, APullPastTheEndIsHeldBackAndSpringsHome)
{
    DragOn("View", {3000, 0});
    // However far the finger goes, the content stays short of the overshoot of 200. Being right of
    // its start, it has a negative normalised position.
    EXPECT_GT(X(), 150);
    EXPECT_LT(X(), 200);
    EXPECT_LT(mView->NormalisedPosition().x, 0);
    RunSeconds(1);
    EXPECT_NEAR(X(), 0, 0.1);
}

TEST_F(Scrolling, HardEndsHoldWhoeverMovesTheContentAndWhenTheViewGrows)
{
    mView->overshoot = 0;
    mView->content->SetAnchoredPosition({-4300, 0});
    RunFrames(1);
    EXPECT_EQ(X(), -4000);

    // A wider view leaves less to scroll: 5000 less 1600 is 3400, so content at -4000 must come
    // back.
    mView->object().SetSize({1600, 400});
    RunFrames(1);
    EXPECT_NEAR(X(), -3400, 0.1);
}

TEST_F(Scrolling, ATweenWinsOverTheGlideAndIsReported)
{
    DragOn("View", {-400, 0}, 0.1f, true);
    // Begun while the flick still has speed; the content has to end exactly at -1800, not where
    // the glide would take it.
    TweenAnchoredX(mView->content, -1800, 0.5f);
    mChangeCount = 0;
    RunSeconds(3);
    EXPECT_EQ(X(), -1800);
    EXPECT_GE(mChangeCount, 30);
}

TEST_F(Scrolling, AStepThatHoldsTheContentWinsOverFingerAndSpring)
{
    // 90 lies past the start, so the spring pulls towards 0 and the finger towards the left. The
    // step sets it anew in each frame and must have the last word. It works as long as this object
    // lives.
    const FrameWork hold(Phase::Steps, [this] { mView->content->SetAnchoredPosition({90, 0}); });
    ASSERT_EQ(Finger::Drag(mView->object(), {-600, 0}), std::nullopt);
    for (int frame = 0; frame < 60; ++frame) {
        RunFrames(1);
        ASSERT_EQ(X(), 90);
    }
}

TEST_F(Scrolling, SwitchedOffItStandsStill)
{
    mView->SetNormalisedX(1);
    EXPECT_EQ(X(), -4000);

    mView->horizontal = false;
    DragOn("View", {400, 0});
    // Switched back on, so that the second drag is held off by the disabled view alone. Either
    // drag would otherwise bring the content towards -3600.
    mView->horizontal = true;
    mView->SetEnabled(false);
    DragOn("Content", {400, 0});
    EXPECT_EQ(X(), -4000);
}

} // namespace
} // namespace engine
