/*
 * Small scenes are built from text, simulated time is run by frames or seconds, and the objects'
 * scale, colour, fill or position is read back. The curve sampling is tested without a scene, by
 * its plain list of points.
 */
#include "foundation/motion/bezier_tool.h"
#include "foundation/motion/image_effects.h"
#include "foundation/motion/tween_extensions.h"
#include "tests/support/engine_test.h"

namespace Zelto {
namespace {

using SmallMotions = EngineTest;

TEST_F(SmallMotions, ABezierPathSamplesEachOfItsSegments)
{
    using BezierTweenExtension::BezierPath;
    const std::vector<Vec3> arches{{0, 0}, {0, 8}, {8, 8}, {8, 0}, {8, -8}, {16, -8}, {16, 0}};
    // Four points make one cubic segment, seven make two that share the fourth point. Index 2 + 25
    // is the middle: for one segment x = (0 + 0 + 24 + 8) / 8 = 4 and y = (0 + 24 + 24 + 0) / 8 =
    // 6, for two it is their joint (8, 0).
    const std::vector<Vec3> one = BezierPath({arches.begin(), arches.begin() + 4}), two = BezierPath(arches);
    ASSERT_EQ(one.size(), 53u);
    ASSERT_EQ(two.size(), 53u);
    EXPECT_EQ(one[2 + 25], Vec3(4, 6));
    EXPECT_EQ(two[2 + 25], Vec3(8, 0));
    EXPECT_EQ(two.back(), Vec3(16, 0));
    EXPECT_EQ(BezierPath({{1, 1}, {2, 2}, {3, 3}}), (std::vector<Vec3>{{1, 1}, {3, 3}}));
}

TEST_F(SmallMotions, PulsesReachTheirScalesOnTime)
{
    const std::pair<const char*, std::vector<float>> cases[] = {
        // The scale every half second.
        {"TweenHelper mTweenType=Scale isPingPong duration=0.5 fStartValue=1 fEndValue=1.5", {1.5, 1, 1.5, 1}},
        {"TweenHelper mTweenType=Scale isAutoStart=false duration=0.5 fEndValue=1.5", {1, 1}},
        {"PingPongScale fromScale=0.8 time=0.5", {1.2, 0.8, 1.2, 0.8}},
        {"PingPongBtn time=0.5", {1.2, 1, 1.2, 1, 1, 1, 1.2}},
    };
    for (const auto& [component, scales] : cases) {
        const Ref<Object> object = Scene::Build(fmt::format("A [Zelto.{}]", component));
        for (const float scale : scales) {
            RunSeconds(0.5);
            EXPECT_NEAR(object->Scale().x, scale, 0.02) << component;
        }
    }
}

TEST_F(SmallMotions, AnImageFadesFromTheFirstStepOnAndFills)
{
    const Ref<Object> object =
        Scene::Build("A [Image color=#FF0000 fillAmount=0] [Zelto.ImageAlpha] [Zelto.Lightning]");
    const auto image = object->Get<Image>();
    object->Get<ImageAlpha>()->Play(0, 0.5f, 1);
    // Play alone leaves the colour as it was; the first step of time changes it.
    EXPECT_EQ(image->color.a, 1);

    RunFrames(9);
    EXPECT_LT(image->color.a, 0.25);
    EXPECT_NEAR(image->fillAmount, 0.5, 1e-4);
    RunSeconds(1);
    EXPECT_EQ(image->color, Color::Hex(0xFF0000, 0.5f));
    EXPECT_EQ(image->fillAmount, 1);
}

TEST_F(SmallMotions, TheCurveWalkerFacesItsWayAndBeginsAgain)
{
    const Ref<Object> path = Scene::Build(
        "Path [Zelto.BezierTool wayPoint=From,To pointCount=4 player=Fish]\n  From at=4,0\n  To at=0,4\n  Fish at=4,0");
    const Ref<Object> fish = path->Get("Fish");
    path->Get<BezierTool>()->Init();

    RunFrames(3);
    // (1, 3) is three quarters along the line. The next frame gives one quarter, (3, 1), so the
    // walk has begun again.
    EXPECT_EQ(fish->LocalPosition(), Vec3(1, 3));
    const Affine pose = fish->ToWorld();
    EXPECT_NEAR(pose.right.x, -0.7071, 1e-3);
    EXPECT_NEAR(pose.right.y, 0.7071, 1e-3);
    EXPECT_GT(pose.up.y, 0);
    RunFrames(1);
    EXPECT_EQ(fish->LocalPosition(), Vec3(3, 1));
}

} // namespace
} // namespace Zelto
