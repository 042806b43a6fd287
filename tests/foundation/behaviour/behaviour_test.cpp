/*
 * Checks the shortcuts that a page uses for waits, sounds and clicks, and the generator that finds
 * or makes pages and markers under a canvas. The shortcuts depend on whether their page shows:
 * callbacks add words to mStory, so a word that is absent means a call that was dropped. The
 * generator tests build small object trees from text and compare parent, place and identity of
 * what comes back.
 */
#include "engine/device/screen.h"
#include "engine/ui/image.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/behaviour/transform_extension.h"
#include "tests/support/engine_test.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

class Shortcuts : public EngineTest
{
protected:
    RecordingHost mHost;
    Ref<Behaviour> mPage = Object::Make("Page")->Add<Behaviour>();
    std::string mStory;
};

TEST_F(Shortcuts, WaitsRunLaterAndEndForGoodWithTheirPage)
{
    mPage->WaitMoment(-1, [this] { mStory += "soon "; });
    mPage->WaitMoment(1, [this] { mStory += "one "; });
    mPage->WaitMoment(3, [this] { mStory += "three "; });
    mPage->WaitMoment(0, nullptr);
    EXPECT_EQ(mStory, "");

    // Disabling the component leaves its waits running, so "soon" and "one" still come. Hiding the
    // page ends the three-second wait for good, and a wait begun while hidden does not run even
    // after the page shows again.
    mPage->SetEnabled(false);
    RunSeconds(2);
    mPage->SetActive(false);
    mPage->WaitMoment(0, [this] { mStory += "hidden "; });
    mPage->SetActive(true);
    BehaviourExtension::WaitMoment(nullptr, 0, {this, [this] { mStory += "nobody's "; }});
    RunSeconds(2);
    EXPECT_EQ(mStory, "soon one ");
}

TEST_F(Shortcuts, AVoiceCallsBackOnlyAPageThatShowsAtItsEnd)
{
    const std::string voice = "resource:///Tests/Audios/one";
    mPage->PlayDubAudioFromFile(voice, [this] { mStory += "cut "; });
    RunSeconds(0.3);
    mPage->PlayDubAudioFromFile(voice, [this] { mStory += "hidden "; });
    EXPECT_EQ(mStory, "cut ");

    RunSeconds(0.3);
    mPage->SetActive(false);
    // On a visible page an empty path would call back at once. From the hidden one it does
    // nothing, and the voice begun earlier plays on.
    mPage->PlayDubAudioFromFile("", [this] { mStory += "never played "; });
    EXPECT_TRUE(mPage->IsDubAudioPlaying());
    RunSeconds(2);

    TakeTrace();
    mPage->PlayMinorEffectAudio("Au_#27");
    mPage->PlayMajorEffectAudio("Au_#27");
    RunSeconds(1);
    EXPECT_THAT(TakeTrace(), testing::IsEmpty());
    EXPECT_EQ(mStory, "cut ");
}

TEST_F(Shortcuts, ListenToTheButtonBesideAComponentIfThereIsOne)
{
    const Action click{mPage.get(), [this] { mStory += "click "; }};
    // There is no button yet, so this adds nothing. The two later calls each add the same action,
    // hence two clicks.
    BehaviourExtension::AddOnClickListener(mPage, click);
    const Ref<Button> button = mPage->object().Add<Button>();
    BehaviourExtension::AddOnClickListener(mPage, click);
    BehaviourExtension::AddOnClickListener(mPage, click);
    button->onClick.Send();
    EXPECT_EQ(mStory, "click click ");
}

using Generator = EngineTest;
constexpr std::string_view kPopup = "Tests/Scenes/Popup";

TEST_F(Generator, APageIsMadeOnceOverTheTopCanvasAndThenBroughtToTheFront)
{
    const Ref<Object> top = Scene::Build("Canvas [Canvas]\n  Inner size=10,10 [Canvas]\n    Owner");
    const Ref<Object> owner = top->Get("Inner/Owner");
    const auto page = SceneObjectGenerator::FindOrCreate<Image>(owner, kPopup);
    EXPECT_EQ(page->object().Parent(), top);
    EXPECT_EQ(page->object().Size(), CanvasSize());
    EXPECT_EQ(page->object().Scale(), Vec3(1, 1, 1));

    // The top canvas now holds Inner, the page and Later at places 0 to 2. Bringing the page to
    // the front moves it from 1 to 2, but does not show it.
    Object::Make("Later", top);
    page->SetActive(false);
    EXPECT_EQ(SceneObjectGenerator::FindInHierarchy<Image>(owner), page);
    EXPECT_EQ(SceneObjectGenerator::FindOrCreate<Image>(owner, kPopup, true), page);
    EXPECT_EQ(page->object().Place(), 2);
    EXPECT_FALSE(page->IsActive());

    page->SetActive(true);
    // With the last argument true a page is reused only while it is hidden. This one shows, so a
    // second is made and the canvas has four children.
    EXPECT_NE(SceneObjectGenerator::FindOrCreate<Image>(owner, kPopup, true), page);
    EXPECT_EQ(top->ChildCount(), 4);
}

TEST_F(Generator, FallsBackOnTheFirstCanvasAndElseGivesNone)
{
    const Ref<Object> loner = Object::Make("Loner");
    EXPECT_FALSE(SceneObjectGenerator::FindOrCreate<Image>(loner, kPopup));

    const Ref<Object> canvas = Scene::Build("Canvas [Canvas]");
    EXPECT_FALSE(SceneObjectGenerator::FindOrCreate<Image>(loner, "No/Such"));
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_EQ(SceneObjectGenerator::FindOrCreate<Image>(loner, kPopup)->object().Parent(), canvas);
    // The search alone does not fall back on the first canvas, although the page made there
    // exists.
    EXPECT_FALSE(SceneObjectGenerator::FindInHierarchy<Image>(loner));
}

TEST_F(Generator, AMarkerMovesToItsNewOwnerUnlessASecondIsWanted)
{
    const Ref<Object> top = Scene::Build("Canvas [Canvas]\n  A size=100,100\n  B at=300,0 size=100,100");
    const auto marker = SceneObjectGenerator::FindOrCreate<Image>(top->Get("A"), {5, 6}, kPopup);
    EXPECT_EQ(SceneObjectGenerator::FindOrCreate<Image>(top->Get("B"), {7, 8}, kPopup), marker);
    EXPECT_EQ(marker->object().Parent(), top->Get("B"));
    EXPECT_EQ(marker->object().LocalPosition(), Vec3(7, 8, 0));

    // The marker is out of sight with B but still active itself, so it counts as in use and A gets
    // a second one.
    top->Get("B")->SetActive(false); // The marker's own flag counts.
    EXPECT_NE(SceneObjectGenerator::FindOrCreate<Image>(top->Get("A"), {}, kPopup, true), marker);
}

} // namespace
} // namespace Zelto
