/*
 * Checks the hints that move by themselves: a finger that taps with a ripple, an object that
 * floats and a line that is drawn bit by bit. Each test builds a small scene, lets time pass and
 * reads places, active flags or drawn points. The waits are chosen to fall on known moments of the
 * movement, so a change of its timing shows up here.
 */
#include "engine/ui/canvas.h"
#include "engine/ui/mesh_graphic.h"
#include "shell/kit/hints/finger_animation.h"
#include "shell/kit/hints/line_drawer.h"
#include "tests/support/engine_test.h"

namespace Zelto {

using Hints = EngineTest;

TEST_F(Hints, TheFingerKeepsTappingWithARippleAndIsDrawnAboveItsHint)
{
    const Ref<Object> canvas = Scene::Build("Canvas [Canvas]\n"
                                            "  Hint use=App/Hints/FingerAnimation [Zelto.UIDepth order=4]\n"
                                            "  Cover [Canvas hasOwnOrder sortingOrder=6]");
    const Ref<Object> finger = canvas->Get("Hint/ani1");
    RunFrame();
    // One tap lasts two seconds: the ripple is in the air at 0.5, the finger is up at 150 at 1 and
    // back at 0 at 2. The second pass shows that it repeats.
    for (int tap = 0; tap < 2; ++tap) {
        RunSeconds(.5);
        EXPECT_FALSE(canvas->Get<Particles>("Hint/Ani_2")->InTheAir().empty());
        RunSeconds(.5);
        EXPECT_NEAR(finger->LocalPosition().y, 150, 6);
        RunSeconds(1);
        EXPECT_NEAR(finger->LocalPosition().y, 0, 6);
    }

    std::vector<std::string> drawn;
    for (const Ref<Canvas>& each : CanvasesInDrawOrder())
        drawn.push_back(each->object().name);
    // The hint has order 4 and the cover 6, so the finger's own canvas has to land between them.
    EXPECT_THAT(drawn, testing::ElementsAre("Canvas", "Hint", "ani1", "Cover"));
}

TEST_F(Hints, AHintWithoutWavesNeverShowsItsRipple)
{
    const auto hint = Scene::Build("Hint use=App/Hints/FingerAnimation [Zelto.FingerAnimation _WaveEnabled=false]")
                          ->Get<FingerAnimation>();
    hint->SetAnimationActive(false);
    EXPECT_FALSE(hint->Get("ani1")->IsActive());
    hint->SetAnimationActive(true);
    // Longer than one whole tap of two seconds, so a ripple would have had its turn.
    RunSeconds(2.5);
    EXPECT_TRUE(hint->Get("ani1")->IsActive());
    EXPECT_FALSE(hint->Get("Ani_2")->IsActive());
}

TEST_F(Hints, AFloatSwingsFifteenUnitsAroundItsPlace)
{
    const Ref<Object> cloud = Scene::Build("Cloud at=10,100 [Zelto.FloatingAnimation]");
    std::vector<float> heights;
    // These 3.5 seconds are enough to reach both ends, 100 - 15 and 100 + 15.
    for (int frame = 0; frame < 210; ++frame) {
        RunFrame();
        heights.push_back(cloud->LocalPosition().y);
    }
    EXPECT_NEAR(std::ranges::min(heights), 85, .1);
    EXPECT_NEAR(std::ranges::max(heights), 115, .1);
}

TEST_F(Hints, ALineGrowsFromPointToPoint)
{
    const auto drawer = Scene::Build("Line [PolyLine] [Zelto.LineDrawer]")->Get<LineDrawer>();
    std::vector<Vec2> tips;
    const Callback<Vec2> keep = Unowned([&](Vec2 tip) { tips.push_back(tip); });

    // A single point leaves nothing to draw: the task ends at once and reports no tip.
    EXPECT_TRUE(drawer->Start(drawer->Draw({{5, 5}}, .5f, keep)).HasFinished());
    EXPECT_TRUE(tips.empty());

    const TaskHandle drawing = drawer->Start(drawer->Draw({{0, 0}, {100, 0}, {100, 60}}, .5f, keep));
    ASSERT_TRUE(RunUntil([&] { return drawing.HasFinished(); }, 1.1));
    // Two stretches of .5 seconds make one second, about 60 frames with a tip for each.
    EXPECT_NEAR(tips.size(), 61, 1);
    EXPECT_EQ(tips.back().x, 100);
    // The second stretch covers 60 units in 30 frames, 2 a frame, so the last tip may stand at 58
    // or at 60.
    EXPECT_NEAR(tips.back().y, 59, 1.01);
    EXPECT_THAT(drawer->Get<PolyLine>()->points, testing::ElementsAre(Vec2{0, 0}, Vec2{100, 0}, tips.back()));
}

} // namespace Zelto
