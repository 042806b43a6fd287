/*
 * Queues pointer and key events and checks what the engine makes of them, chiefly which buttons of
 * a small scene built from text report a click. Lay builds the scene and lets its buttons note
 * their names in mClicks; Stroke or a test's own presses queue the events, DrainInput runs them
 * through, and the noted names are compared. Events take effect as frames run, so a test lets
 * frames pass before it looks at touches or clicks. Places are given in canvas units from the
 * middle and turned into pixels on the way in.
 */
#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/widgets/button.h"
#include "tests/support/engine_test.h"
#include "tests/support/tapping.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Goes through world units, because WorldToScreen knows nothing of the canvas. Canvas 0,0 is taken
// to lie at the world's origin.
Vec2 PixelAt(float canvasX, float canvasY)
{
    return WorldToScreen(Vec2{canvasX, canvasY} / kCanvasUnitsPerWorldUnit);
}

class Touching : public EngineTest
{
protected:
    // Call it before the first stroke: buttons made later are not listened to. The name is copied
    // into the handler, so a click is noted under it even if the object is gone by then.
    void Lay(std::string_view text)
    {
        Scene::Build(text);
        for (const Ref<Button>& button : Scene::All<Button>())
            button->onClick.Add({this, [this, name = button->object().name] { mClicks.push_back(name); }});
    }

    /// The buttons that a stroke from one canvas point to another clicks.
    std::vector<std::string> Stroke(Vec2 from, Vec2 to)
    {
        // Both events are queued before any frame runs, so this is also the quickest possible tap.
        // Taking mClicks with exchange leaves it empty, and the next stroke starts with a clean
        // record.
        Input::PressPointer(PixelAt(from.x, from.y));
        Input::ReleasePointer(PixelAt(to.x, to.y));
        DrainInput();
        return std::exchange(mClicks, {});
    }

    std::vector<std::string> mClicks;
};

TEST_F(Touching, TheShortestTouchIsSeenToBeginAndToEnd)
{
    // The whole touch and a key are queued within one frame. The beginning gets a frame of its own
    // at x 10, the move is swallowed, and the end follows one frame later at x 30, together with
    // the key queued behind it. Code that looks once per frame can so miss neither.
    Input::PressPointer({10, 10});
    Input::MovePointer({20, 10});
    Input::ReleasePointer({30, 10});
    Input::PressKey(Key::Back);

    RunFrames(1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Began);
    EXPECT_EQ(Input::Touches()[0].position.x, 10);

    RunFrames(1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Ended);
    EXPECT_EQ(Input::Touches()[0].position.x, 30);
    EXPECT_TRUE(Input::WasMouseReleased() && Input::WasKeyPressed(Key::Back));

    RunFrames(1);
    EXPECT_THAT(Input::Touches(), IsEmpty());
    EXPECT_FALSE(Input::WasMouseReleased() || Input::WasKeyPressed(Key::Back));
}

TEST_F(Touching, GoesToTheTopmostThingThatTakesIt)
{
    // Raised stands first in the text and would lie under Backdrop, but its own sorting order
    // lifts it. Picture has no handler, so its touch rises to Backdrop; Panel's ClickHandler takes
    // the touch and notes nothing. Glass lets touches through, while Locked swallows them without
    // a click.
    Lay(R"(
Canvas [Canvas]
  Raised at=500,1000 size=100,100 [Canvas hasOwnOrder sortingOrder=1] [Image] [Button]
  Backdrop fill [Image color=#00000000] [Button]
    Picture at=0,1000 size=100,100 [Image]
    Panel at=0,800 size=100,100 [Image] [ClickHandler]
  Under at=0,600 size=100,100 [Image] [Button]
  Glass at=0,600 size=100,100 [Image takesTouches=false]
  Locked at=0,400 size=100,100 [Image] [Button clickable=false]
  Small at=0,100 size=20,20 [Image] [Button tapArea=240,240]
  Window at=0,-400 size=100,100 [RectMask]
    Wide size=600,100 [Image] [Button]
  Turned at=0,-800 size=400,40 turn=90 [Image] [Button]
  Shrunk at=0,-1200 size=100,100 scale=0 [Image] [Button]
)");
    // The numbers sit just inside and outside the edges. Small's tap area of 240 reaches 120 to
    // each side, so 110 hits and 130 misses. Window's mask cuts Wide off at 50, so 200 misses.
    // Turned stands upright and reaches 200 up and down but 20 sideways: 150 below its middle
    // hits, 150 beside it does not. Shrunk has no area at scale 0.
    const std::pair<Vec2, std::string> cases[] = {
        {{500, 1000}, "Raised"},
        {{0, 1000}, "Backdrop"},
        {{0, 800}, ""},
        {{0, 600}, "Under"},
        {{0, 400}, ""},
        {{110, 100}, "Small"},
        {{130, 100}, "Backdrop"},
        {{0, -400}, "Wide"},
        {{200, -400}, "Backdrop"},
        {{0, -950}, "Turned"},
        {{150, -800}, "Backdrop"},
        {{0, -1200}, "Backdrop"},
    };
    for (const auto& [point, expected] : cases)
        EXPECT_EQ(Stroke(point, point), expected.empty() ? std::vector<std::string>() : std::vector{expected})
            << point.x << ", " << point.y;
}

TEST_F(Touching, ClicksOnlyWhereItCameDownAndNeverWhenCancelled)
{
    // A reaches from -500 to -100. A long stroke within it still clicks, one that ends on B clicks
    // neither. Lifting at -80, 20 past the edge, is forgiven; at -60, 40 past it, it is not.
    Lay("Canvas [Canvas]\n  A at=-300,0 size=400,400 [Image] [Button]\n  B at=300,0 size=400,400 [Image] [Button]");
    EXPECT_THAT(Stroke({-450, 0}, {-150, 0}), ElementsAre("A"));
    EXPECT_THAT(Stroke({-300, 0}, {300, 0}), IsEmpty());
    EXPECT_THAT(Stroke({-110, 0}, {-80, 0}), ElementsAre("A")) << "A small finger rolls over the edge.";
    EXPECT_THAT(Stroke({-110, 0}, {-60, 0}), IsEmpty());

    Input::PressPointer(PixelAt(-300, 0));
    Input::CancelPointer();
    DrainInput();
    EXPECT_THAT(mClicks, IsEmpty());

    // A second finger presses nothing while the first is down.
    Input::PressPointer(PixelAt(-300, 0), 1);
    // Stroke uses the default pointer, so it is a different finger from pointer 1. It must neither
    // click B nor spoil the press that pointer 1 holds on A.
    EXPECT_THAT(Stroke({300, 0}, {300, 0}), IsEmpty());
    Input::ReleasePointer(PixelAt(-300, 0), 1);
    DrainInput();
    EXPECT_THAT(mClicks, ElementsAre("A"));
}

TEST_F(Touching, ATapMeansWhatItPressedAlsoIfThatSlidesOn)
{
    Lay(R"(
Canvas [Canvas]
  A size=300,300 [Image] [Button]
  Curtain at=0,1000 size=300,300 [Image]
)");
    // The frames after the press let A be pressed before it moves away from under the finger. At
    // 500 A lies in the open and still gets its click; at 1000 it lies behind Curtain, which is
    // drawn later, and gets none. A is put back for the next call.
    const auto tapWhile = [this](float y) {
        Input::PressPointer(PixelAt(0, 0));
        RunFrames(5);
        Scene::Find("A")->SetAnchoredPosition({0, y});
        Input::ReleasePointer(PixelAt(0, 0));
        DrainInput();
        Scene::Find("A")->SetAnchoredPosition({0, 0});
        return std::exchange(mClicks, {});
    };
    EXPECT_THAT(tapWhile(500), ElementsAre("A"));
    EXPECT_THAT(tapWhile(1000), IsEmpty());
}

TEST_F(Touching, OfAHandTheFingerTapsWhicheverPartComesFirst)
{
    Lay(R"(
Canvas [Canvas]
  Map size=1200,1200 [Image] [ScrollView horizontal content=Upper]
    Upper at=0,300 size=200,200 [Image] [Button]
    Lower at=0,-300 size=200,200 [Image] [Button]
    Locked at=400,-300 size=200,200 [Image] [Button clickable=false]
)");
    // Bare lies on Map but on no button, and away lies outside Map, whose half size is 600.
    const Vec2 upper{0, 300}, lower{0, -300}, locked{400, -300}, bare{400, 500}, away{0, -1000};
    const struct
    {
        Vec2 first, second;
        std::vector<std::string> clicked;
    } cases[] = {
        {away, lower, {"Lower"}},  {lower, away, {"Lower"}},  {bare, lower, {"Lower"}},   {lower, bare, {"Lower"}},
        {lower, upper, {"Upper"}}, {upper, lower, {"Upper"}}, {locked, lower, {"Lower"}}, {away, bare, {}},
    };
    for (const auto& [first, second, clicked] : cases)
        for (const int framesBetween : {0, 1, 10}) {
            Input::PressPointer(PixelAt(first.x, first.y), 1);
            RunFrames(framesBetween);
            Input::PressPointer(PixelAt(second.x, second.y), 2);
            RunFrames(5);
            Input::ReleasePointer(PixelAt(first.x, first.y), 1);
            Input::ReleasePointer(PixelAt(second.x, second.y), 2);
            DrainInput();
            EXPECT_EQ(std::exchange(mClicks, {}), clicked)
                << first.x << "," << first.y << " " << second.x << "," << second.y << " " << framesBetween;
        }
}

TEST_F(Touching, AFingerThatJoinsAPressPressesNothing)
{
    Lay("Canvas [Canvas]\n  A at=0,300 size=200,200 [Image] [Button]\n  B at=0,-300 size=200,200 [Image] [Button]");
    Input::PressPointer(PixelAt(0, -300), 1);
    // Fifteen frames are long enough for the first press to stand on its own. The late finger on A
    // is ignored, and B still gets its click when the first finger lifts.
    RunFrames(15);
    EXPECT_THAT(Stroke({0, 300}, {0, 300}), IsEmpty());
    Input::ReleasePointer(PixelAt(0, -300), 1);
    DrainInput();
    EXPECT_THAT(mClicks, ElementsAre("B"));
}

TEST_F(Touching, AFingerThatJoinsADragPressesNothing)
{
    Lay("Canvas [Canvas]\n  Row size=1200,800 [Image] [ScrollView horizontal content=A]\n"
        "    A size=2400,400 [Image] [Button]");
    // The first finger lands on Row below A, which ends at -200, and drags by 100 so that
    // scrolling has begun before the second finger taps A.
    Input::PressPointer(PixelAt(0, -300), 1);
    Input::MovePointer(PixelAt(100, -300), 1);
    RunFrames(2);
    EXPECT_THAT(Stroke({100, 0}, {100, 0}), IsEmpty());
    Input::MovePointer(PixelAt(200, -300), 1);
    DrainInput();
    RunFrames(1);
    // The first move accounts for 100 at most, so more than that proves that the drag went on
    // after the other finger had come and gone.
    EXPECT_GT(Scene::Find("A")->AnchoredPosition().x, 100);
}

TEST_F(Touching, AHandThatRestsMakesRoomForTheNextFinger)
{
    Lay("Canvas [Canvas]\n  A at=-300,0 size=400,400 [Image] [Button]\n  B at=300,0 size=400,400 [Image] [Button]");
    Input::PressPointer(PixelAt(-300, 0), 1);
    // The finger trembles by 20 units every tenth of a second. That must not start the time of
    // rest anew: after 0.4 seconds it still counts as a touch, after 0.6 it no longer does.
    for (int trembles = 0; trembles < 4; ++trembles) {
        RunSeconds(0.1);
        EXPECT_TRUE(Input::IsTouched());
        Input::MovePointer(PixelAt(trembles % 2 ? -300 : -280, 0), 1);
    }
    RunSeconds(0.2);
    EXPECT_FALSE(Input::IsTouched());

    // A single touch in the list shows that the new finger has taken the place of the resting one.
    // The old finger's later move and release lie on A, yet they must not click it.
    Input::PressPointer(PixelAt(300, 0));
    RunFrames(1);
    EXPECT_EQ(Input::Touches().size(), 1u);
    Input::ReleasePointer(PixelAt(300, 0));
    DrainInput();
    EXPECT_THAT(std::exchange(mClicks, {}), ElementsAre("B"));

    Input::MovePointer(PixelAt(-200, 0), 1);
    Input::ReleasePointer(PixelAt(-200, 0), 1);
    DrainInput();
    EXPECT_THAT(mClicks, IsEmpty()) << "It has made room until it is taken away.";

    // With no other finger about, a hold of 1.5 seconds still clicks on release, but one of 10
    // seconds does not. The two rounds together therefore give one click.
    for (const double seconds : {1.5, 10.}) {
        Input::PressPointer(PixelAt(-300, 0), 1);
        RunSeconds(seconds);
        Input::ReleasePointer(PixelAt(-300, 0), 1);
        DrainInput();
    }
    EXPECT_THAT(mClicks, ElementsAre("A")) << "Alone, it is a long press, but not for ever.";
}

TEST_F(Touching, RestsForAllButWhoeverKnowsWhatItMeans)
{
    Lay("Canvas [Canvas]\n  A size=400,400 [Image] [Button]");
    // A shorter rest does not cut a longer one short: 0.4 seconds lie past the second rest but
    // within the first, and the stroke is still ignored. TapOn gets through where a plain stroke
    // does not. Once a rest has run its full time, strokes click again.
    Input::Rest(0.5);
    Input::Rest(0.2);
    RunSeconds(0.4);
    EXPECT_THAT(Stroke({0, 0}, {0, 0}), IsEmpty());
    TapOn("A");
    EXPECT_THAT(std::exchange(mClicks, {}), ElementsAre("A"));

    Input::Rest(0.5);
    RunSeconds(0.5);
    EXPECT_THAT(Stroke({0, 0}, {0, 0}), ElementsAre("A"));
}

TEST_F(Touching, AClickKeepsItsListWhateverItsHandlersDo)
{
    Lay("Canvas [Canvas]\n  A size=400,400 [Image] [Button]");
    const Ref<Button> button = Scene::First<Button>();
    // The handler clears the list it is called from, destroys its button and fails, all during the
    // click. The handlers before and after it must still run once each, and the failure ends up
    // among the errors instead of stopping the click.
    button->onClick.Add(Unowned([button] {
        button->onClick.Clear();
        button->object().Destroy();
        Fail("broken handler");
    }));
    button->onClick.Add({this, [this] { mClicks.push_back("last"); }});

    TapOn("A");
    EXPECT_THAT(mClicks, ElementsAre("A", "last"));
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("broken handler")));
}

TEST_F(Touching, APressSinksOnlyTheDrawingAlsoWhileTimeStandsStill)
{
    Lay("Canvas [Canvas]\n  A size=400,200 [Image] [Button]");
    const Ref<Object> a = Scene::Find("A");
    // Maps a point of A through the transform it is drawn with, which may differ from the one that
    // SetScale and layouts work on.
    const auto drawnY = [a](float y) { return (a->DrawnToParent(a->Parent()->LocalRect()) * Vec2{0, y}).y; };
    Clock::SetTimeScale(0);

    Input::PressPointer(PixelAt(0, 0));
    RunFrames(10);
    // Pressed, the drawing shrinks to 0.92 of its height with the lower edge held: -100 + 200 *
    // 0.92 = 84. Scale stays 1, so whatever reads the object's own scale notices nothing. The time
    // scale is 0, so the sinking must run on real time.
    EXPECT_FLOAT_EQ(drawnY(100), 84);
    EXPECT_FLOAT_EQ(drawnY(-100), -100);
    EXPECT_EQ(a->Scale(), Vec3(1, 1, 1));

    Input::ReleasePointer(PixelAt(0, 0));
    RunFrames(15);
    EXPECT_EQ(drawnY(100), 100);
}

TEST_F(Touching, TheFingerSaysWhyItCannotTap)
{
    Lay(R"(
Canvas [Canvas]
  Page hidden
    Inner size=100,100 [Image] [Button]
  Covered at=0,1000 size=100,100 [Image] [Button]
  Peeking at=100,1000 size=200,100 [Image] [Button]
  Cover at=0,1000 size=300,300 [Image]
  Locked at=0,600 size=100,100 [Image] [Button clickable=false]
  Away at=5000,0 size=100,100 [Image] [Button]
  Bare size=100,100 [Button]
  Window at=0,-400 size=100,100 [RectMask]
    Outside at=300,0 size=100,100 [Image] [Button]
  Holder at=0,-900
    Held at=300,0 size=100,100 [Image] [Button]
)");
    // Each refusal names the object and what stands in its way by full path, since a test that
    // fails on a tap has little else to go by.
    const std::pair<const char*, const char*> cases[] = {
        {"Nothing", "There is no such object"},
        {"Inner", "Canvas/Page/Inner is hidden with Canvas/Page"},
        {"Covered", "Canvas/Covered is covered by Canvas/Cover"},
        {"Locked", "Canvas/Locked is not clickable"},
        {"Away", "Canvas/Away has no area on the screen"},
        {"Bare", "Canvas/Bare takes no touches"},
        {"Outside", "Canvas/Window/Outside is cut off by the mask of Canvas/Window"},
    };
    for (const auto& [name, reason] : cases)
        EXPECT_EQ(Finger::Tap(Scene::Find(name)), reason);
    // A refused tap must queue no events, or they would hit something else in a later frame.
    EXPECT_TRUE(Input::IsDrained());

    // Cover reaches to x 150 and so hides the middle of Peeking at 100, but not its strip from 150
    // to 200: the finger has to look for a free spot. Holder has no button itself, and a tap on it
    // goes to Held inside it.
    EXPECT_THAT(Finger::Tappables(), ElementsAre(Scene::Find("Peeking"), Scene::Find("Held")));
    TapOn("Peeking");
    TapOn("Holder");
    EXPECT_THAT(mClicks, ElementsAre("Peeking", "Held"));
}

TEST_F(Touching, AllObjectsUnderAPointAreListedFromTheTop)
{
    Lay(R"(
Canvas [Canvas]
  Map fill [Image]
  Menu [Button]
    Icon size=100,100 [Image]
    Glow size=100,100 [Image takesTouches=false]
)");
    // Glow is drawn last but takes no touches, and Menu has no image to be hit, so neither is
    // listed. Menu still receives what hits its child Icon, while Map, with no handler above it,
    // stands for itself.
    EXPECT_THAT(AllObjectsAt({}), ElementsAre(Scene::Find("Icon"), Scene::Find("Map")));
    EXPECT_EQ(ReceiverOfTouchesOn(Scene::Find("Icon")), Scene::Find("Menu"));
    EXPECT_EQ(ReceiverOfTouchesOn(Scene::Find("Map")), Scene::Find("Map"));
}

} // namespace
} // namespace engine
