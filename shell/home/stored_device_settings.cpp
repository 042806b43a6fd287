/*
 * Reads the camera and rotation choices from the preferences and passes them to the host as
 * messages. In both functions a default of -1 stands for a choice that was never stored.
 */
#include "shell/home/stored_device_settings.h"

#include "engine/device/screen.h"
#include "engine/storage/preferences.h"
#include "foundation/host/message_bridge.h"
#include "foundation/prelude.h"

#include <fmt/core.h>

namespace Zelto {

void SendStoredCameraConfiguration()
{
    const int cameraId = Preferences::GetInt("cameraId", -1);
    if (cameraId == -1)
        return;
    const int portrait = Screen().width < Screen().height ? 1 : 0;
    // The host gets one message for the preview, mode 0, and one for taking pictures, mode 1. A
    // rotation of 90 and a flip of 1 for camera 0 on an upright screen give "90,1,0,1,0" for the
    // preview.
    const auto send = [&](std::string_view rotateKey, std::string_view flipKey, int mode) {
        MessageBridge::SendMessage(MessageSchemas::SYSTEM_CAMERA_SET_OK,
                                   fmt::format("{},{},{},{},{}", Preferences::GetInt(rotateKey),
                                               Preferences::GetInt(flipKey), cameraId, portrait, mode));
    };
    send("CameraPreviewRotate", "CameraPreviewFlip", 0);
    send("CameraTakePicRotate", "CameraTakePicFlip", 1);
}

void SendStoredScreenRotation()
{
    const int rotation = Preferences::GetInt("ScreenRotate", -1);
    if (rotation < 0)
        return MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_OPEN);
    // A stored rotation, 0 included, sends the close message first and then the value.
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_CLOSE);
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_SET, std::to_string(rotation));
}

} // namespace Zelto
