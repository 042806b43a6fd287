#pragma once

#include "games/kit/effects/screen_shake.h"
#include "games/kit/events/draw_events.h"

namespace Zelto::DrawRENK {

/// Shakes the screen on CMD_SHAKE_SCREEN.
class ScreenShakeView final : public ScreenShake
{
private:
    void OnStarted() override;
    void ShakeScreen(const EventArgument&) { Shake(); }
};

} // namespace Zelto::DrawRENK
