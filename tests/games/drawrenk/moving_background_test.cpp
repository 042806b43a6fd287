#include "games/drawrenk/level/moving_background.h"

#include "engine/time/clock.h"
#include "tests/support/engine_test.h"

namespace Zelto::DrawRENK {
namespace {

using MovingBackgroundTest = EngineTest;

TEST_F(MovingBackgroundTest, ALayerThatHasReachedTheThresholdIsPutBackInTheSameFrame)
{
    RunFrames(1);
    const float step = Clock::FrameTime() * 1000;
    const struct
    {
        Vec2 direction, from, to;
    } kCases[] = {
        {MovingBackground::kUp, {7, 545}, {7, 545 + step}},
        {MovingBackground::kUp, {7, 546}, {7, step - 546}},
        {MovingBackground::kLeft, {546, 7}, {546 - step, 7}},
        {MovingBackground::kLeft, {-546, 7}, {546 - step, 7}},
    };
    for (const auto& [direction, from, to] : kCases) {
        const Ref<Object> layer = Object::Make("Layer");
        layer->SetAnchoredPosition(from);
        MovingBackground{direction, 546, 1092, 1000, true, {layer}}.BGMove();
        EXPECT_NEAR(layer->AnchoredPosition().x, to.x, 0.01);
        EXPECT_NEAR(layer->AnchoredPosition().y, to.y, 0.01);
    }
}

} // namespace
} // namespace Zelto::DrawRENK
