#include "games/kit/effects/screen_shake.h"

#include "engine/base/random.h"
#include "engine/device/screen.h"
#include "engine/time/clock.h"

namespace Zelto {
namespace {

constexpr float shakeDelta = 0.005f;     // Of the screen.
constexpr float kShakeHeadStart = 0.03f; // Seconds, so that the first frame jolts already.

} // namespace

COMPONENT(ScreenShake);

void ScreenShake::Shake()
{
    shakeTime = setShakeTime;
    frameTime = kShakeHeadStart;
}

void ScreenShake::OnFrame()
{
    if (!IsShaking())
        return;
    shakeTime -= Clock::FrameTime();
    frameTime += Clock::FrameTime();
    if (!IsShaking()) {
        SetViewportOffset({});
    } else if (frameTime > 1 / shakeFps) {
        frameTime = 0;
        const auto offset = [this] { return shakeDelta * (shakeLevel * RandomFloat(0, 1) - 1); };
        SetViewportOffset({offset(), offset()});
    }
}

/// The next scene must not stand askew.
void ScreenShake::OnHidden()
{
    if (std::exchange(shakeTime, 0) > 0)
        SetViewportOffset({});
}

} // namespace Zelto
