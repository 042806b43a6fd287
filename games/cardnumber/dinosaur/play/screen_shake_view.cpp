#include "games/cardnumber/dinosaur/data/events.h"
#include "games/kit/effects/screen_shake.h"

namespace Zelto::CardNumber {

/// Shakes the picture when a bomb goes off.
class ScreenShakeView final : public ScreenShake
{
    void OnStarted() override
    {
        EventManager::AddListener(InternalEvt::CMD_SHAKE_SCREEN, {this, [this](const EventArgument&) { Shake(); }});
    }
};

COMPONENT(ScreenShakeView);

} // namespace Zelto::CardNumber
