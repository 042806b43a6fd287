/*
 * Checks that a shake moves the view at once, starts over when called again, and leaves the view
 * straight at its end or when its object is destroyed.
 */
#include "games/kit/effects/screen_shake.h"

#include "engine/base/random.h"
#include "engine/device/screen.h"
#include "tests/support/engine_test.h"

namespace Zelto {
namespace {

using ScreenShakeTest = EngineTest;

TEST_F(ScreenShakeTest, JoltsAtOnceStartsOverAndEndsStraight)
{
    const Ref<ScreenShake> shake = Scene::Build("Shake [Zelto.ScreenShake]")->Get<ScreenShake>();
    RunFrames(1);
    ScriptRandom({0, 0.5});
    shake->Shake();
    RunFrames(1);
    EXPECT_FLOAT_EQ(ViewportOffset().x, -0.005f);
    EXPECT_FLOAT_EQ(ViewportOffset().y, 0.0075f);

    RunSeconds(0.5);
    shake->Shake();
    RunSeconds(0.9);
    // This is 1.4 seconds after the first shake but .9 after the second, so the view only still
    // moves if the second began afresh.
    EXPECT_NE(ViewportOffset(), Vec2{});
    RunSeconds(0.15);
    EXPECT_EQ(ViewportOffset(), Vec2{});

    shake->Shake();
    RunFrames(1);
    shake->object().Destroy();
    EXPECT_EQ(ViewportOffset(), Vec2{});
}

} // namespace
} // namespace Zelto
