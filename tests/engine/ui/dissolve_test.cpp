/*
 * Checks that an old picture melts into the new one when a scene is loaded, an object is destroyed
 * or a page is changed. Each step runs one frame, draws the scene into a small window, lets the
 * dissolve draw over it and returns the pixel in the middle. Covers of plain red or green over a
 * blue background make the share of each picture readable from its color channel.
 */
#include "engine/ui/dissolve.h"

#include "tests/support/drawing_test.h"

namespace engine {
namespace {

constexpr char kBlankScene[] = "Tests/Scenes/Blank";

/// Draws every frame as a window does, over a blue background.
class Dissolving : public DrawingTest
{
protected:
    static Ref<Object> Cover(std::string_view color)
    {
        return Scene::Build(fmt::format("Cover [Canvas]\n  Sheet fill [Image color={}]", color));
    }

    // The dissolve has to draw after the scene and before End, because it lies over what the scene
    // has drawn. A window of a tenth of the size is enough for one pixel.
    Pixel NextFrame(double seconds = kSteppedFrameSeconds)
    {
        RunFrame(seconds);
        Surface window(Screen().width / 10, Screen().height / 10);
        const Rect whole{{}, window.AsTexture()->Size()};
        painter.Begin(window, kBehind);
        DrawScene(painter, whole);
        dissolve.DrawOver(whole);
        painter.End();
        return window.Read()(window.Width() / 2, window.Height() / 2);
    }

    /// From red to the background in a quarter of a second, in small steps.
    void ExpectRedToMelt(double firstFrameSeconds)
    {
        // Fifteen equal steps would be 17 each, 255 / 15. The limit of 30 leaves room for a softer
        // course but not for a jump. Red and blue must add up to 255, so nothing else shines
        // through.
        int red = 255;
        for (int frame = 0; frame < 15; ++frame) {
            const Pixel pixel = NextFrame(frame == 0 ? firstFrameSeconds : kSteppedFrameSeconds);
            EXPECT_THAT(red - pixel.r, testing::AllOf(testing::Ge(0), testing::Le(30))) << "in frame " << frame;
            EXPECT_NEAR(pixel.r + pixel.b, 255, 2) << "in frame " << frame;
            red = pixel.r;
        }
        EXPECT_EQ(red, 0);
    }

    static constexpr Color kBehind{0, 0, 1};
    Dissolve dissolve{painter, kBehind};
};

TEST_F(Dissolving, EachOldSceneMeltsAwayEvenAfterALongFrameAndWhileTimeStandsStill)
{
    // The melting must not depend on game time, which stands still here. The second round shows
    // that it also works after an earlier one has ended.
    Clock::SetTimeScale(0);
    for (int cut = 0; cut < 2; ++cut) {
        Cover("#FF0000");
        NextFrame();
        Scene::Load(kBlankScene);
        // The first frame is longer than the whole melting and still may not skip it.
        ExpectRedToMelt(0.3);
    }
}

TEST_F(Dissolving, AKeptCoverMeltsAwayWhenItIsDestroyed)
{
    const Ref<Object> cover = Cover("#FF0000");
    Scene::KeepAcrossLoads(*cover);
    NextFrame();
    // No scene is loaded here; the destruction alone has to start the melting.
    cover->Destroy();
    ExpectRedToMelt(kSteppedFrameSeconds);
}

TEST_F(Dissolving, OnePageMeltsIntoTheNextWithoutABackgroundBetweenThem)
{
    const Ref<Object> canvas = Scene::Build("Canvas [Canvas]\n"
                                            "  Old fill\n"
                                            "    Sheet fill [SoftCut] [Image color=#FF0000]\n"
                                            "  New fill hidden [SoftCut] [Image color=#00FF00]");
    NextFrame();
    // Old is hidden and New shown between two frames, so no frame is drawn without a page. SoftCut
    // sits below Old and must notice that its parent is hidden.
    canvas->Get("Old")->SetActive(false);
    canvas->Get("New")->SetActive(true);
    for (int green = 0; green < 255;) {
        const Pixel pixel = NextFrame();
        // Any blue from the background would lower the sum of red and green.
        EXPECT_NEAR(pixel.r + pixel.g, 255, 2);
        // Compares green with the last frame's value and stores the new one for the next round.
        ASSERT_THAT(pixel.g - std::exchange(green, pixel.g), testing::AllOf(testing::Ge(0), testing::Le(30)));
    }
}

TEST_F(Dissolving, ASceneOfThreeFramesDoesNotFlash)
{
    Cover("#FF0000");
    NextFrame();
    Scene::Load(kBlankScene);
    // The green scene comes and goes while the red one is still melting. If the melting began anew
    // from green, far more than 30 would be seen.
    for (int frame = 0; frame < 20; ++frame) {
        if (frame == 1)
            Cover("#00FF00");
        if (frame == 3)
            Scene::Load(kBlankScene);
        EXPECT_LT(NextFrame().g, 30) << "in frame " << frame;
    }
}

TEST_F(Dissolving, NoPictureIsStretchedOverATurnedScreen)
{
    Cover("#FF0000");
    NextFrame();
    Scene::Load(kBlankScene);
    // Width and height change places, so the picture of the old scene no longer fits and is
    // dropped: only the background is left.
    SetScreen({Screen().height, Screen().width});
    EXPECT_THAT(NextFrame(), LooksLike(0x0000FF));

    Cover("#FF0000");
    Scene::Load(kBlankScene);
    NextFrame();
    // This time the screen turns a frame after the load instead of directly after it.
    SetScreen({Screen().height, Screen().width});
    EXPECT_THAT(NextFrame(), LooksLike(0x0000FF));
}

} // namespace
} // namespace engine
