/*
 * Subscribes when the component starts, and answers each CMD_SHAKE_SCREEN with the shake it
 * inherits.
 */
#include "games/drawrenk/level/screen_shake_view.h"

namespace Zelto::DrawRENK {

COMPONENT(ScreenShakeView);

void ScreenShakeView::OnStarted()
{
    Draw::EventManager::AddListener(InternalEvt::CMD_SHAKE_SCREEN, {this, &ScreenShakeView::ShakeScreen});
}

} // namespace Zelto::DrawRENK
