#pragma once

#include "games/frame/drawing/draw_events.h"
#include "games/kit/effects/screen_shake.h"

namespace Zelto::DrawRENK {

/// Shakes the screen on CMD_SHAKE_SCREEN.
class ScreenShakeView final : public ScreenShake
{
private:
    void OnStarted() override;
    void ShakeScreen(const EventArgument&) { Shake(); }
};

} // namespace Zelto::DrawRENK
