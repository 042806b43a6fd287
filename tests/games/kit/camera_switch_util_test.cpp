/*
 * Checks how a layer is moved and scaled for a close-up: at once, gliding over time, or by a share
 * of the way in each frame. Every test builds a fresh canvas with a layer that fills it and reads
 * the offsets, position and scale back from it.
 */
#include "games/kit/camera/camera_switch_util.h"

#include "engine/device/screen.h"
#include "tests/support/probe.h"

namespace Zelto::Draw::CameraSwitchUtil {
namespace {

using CameraSwitchTest = EngineTest;

Ref<Object> MakeLayer()
{
    return Scene::Build("Canvas [Canvas]\n  Layer fill")->Get("Layer");
}

TEST_F(CameraSwitchTest, TheCloseUpDividesWholeNumbers)
{
    SetScreen({750, 1334});
    const Ref<Object> layer = MakeLayer();
    CameraSwitch(*layer);
    // The comparison is exact, so a fraction left over from a division would fail here.
    EXPECT_EQ(layer->OffsetMin(), (Vec2{-853, 0}));
    EXPECT_EQ(layer->OffsetMax(), (Vec2{0, -326}));
    EXPECT_EQ(layer->Scale(), Vec3(2, 2, 1));
}

TEST_F(CameraSwitchTest, FourNumbersAreOffsetsAtOnceButAPositionWhenGliding)
{
    const Ref<Object> layer = MakeLayer();
    CameraSwitch(*layer, 10, 20, 30, 40, 3, false, 1);
    // Taken as offsets, (10, 20) and (30, 40) put the middle of the layer at (20, 30).
    EXPECT_EQ(layer->AnchoredPosition(), (Vec2{20, 30}));
    CameraSwitch(*layer, 10, 20, 30, 40, 2, true, 1);
    // The glide has only been started, so the scale is still that of the first call. At its end z
    // is scaled too.
    EXPECT_EQ(layer->Scale(), Vec3(3, 3, 1));
    RunSeconds(1);
    EXPECT_EQ(layer->AnchoredPosition(), (Vec2{10, 20}));
    EXPECT_EQ(layer->Scale(), Vec3(2, 2, 2));
}

TEST_F(CameraSwitchTest, EasingGoesItsShareOfTheWay)
{
    // The share is held between 0 and 1, so 7 arrives fully and -1 doesn't move. With a delay of 0
    // the layer arrives even at a share of 0.
    const std::tuple<float, float, float> cases[] = {{1, 0.25, 25}, {1, 0, 0}, {1, 7, 100}, {1, -1, 0}, {0, 0, 100}};
    for (const auto& [delay, coe, reached] : cases) {
        const Ref<Object> layer = MakeLayer();
        UpdateRectCameraSwitch(*layer, 100, 0, 0, -100, 101, delay, coe);
        EXPECT_EQ(layer->OffsetMin(), (Vec2{reached, 0}));
        EXPECT_EQ(layer->OffsetMax(), (Vec2{0, -reached}));
        EXPECT_EQ(layer->Scale(), Vec3(1 + reached, 1 + reached, 1));
    }
}

struct EasingLayer : Component
{
    void OnFrame() override { UpdateRectCameraSwitch(object(), 0, 0, 0, 0, 2, 1, 0.5); }
};

TEST_F(EngineRule, R19_LayerEasingCountsFramesNotSeconds)
{
    for (const double frameSeconds : {1.0 / 60, 0.5}) {
        const Ref<Object> layer = MakeLayer();
        layer->Add<EasingLayer>();
        for (int frame = 0; frame < 3; ++frame)
            RunFrame(frameSeconds);
        // Half of what is left to 2 is covered in each frame: 1.5, 1.75, 1.875, however long the
        // frames are.
        EXPECT_EQ(layer->Scale().x, 1.875);
    }
}

} // namespace
} // namespace Zelto::Draw::CameraSwitchUtil
