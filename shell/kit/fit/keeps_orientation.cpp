/*
 * Sends the close message when shown; when hidden, it restores the stored rotation choice instead
 * of simply allowing rotation again.
 */
#include "shell/kit/fit/keeps_orientation.h"

#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "shell/settings/stored_device_settings.h"

namespace Zelto {

COMPONENT(KeepsOrientation);

void KeepsOrientation::OnShown()
{
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_CLOSE);
}

void KeepsOrientation::OnHidden()
{
    SendStoredScreenRotation();
}

} // namespace Zelto
