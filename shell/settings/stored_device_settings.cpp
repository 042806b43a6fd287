/*
 * Keeps the camera correction and the screen orientation in the preferences, and puts them into
 * messages for the host. Storing and sending are separate steps: a trial is sent without being
 * stored, and whoever keeps a choice has to do both. The two SendStored functions read the
 * preferences and repeat the kept choices to the host.
 */
#include "shell/settings/stored_device_settings.h"

#include "engine/device/screen.h"
#include "engine/storage/preferences.h"
#include "foundation/host/message_bridge.h"
#include "foundation/prelude.h"

#include <fmt/core.h>

namespace Zelto {
namespace {

constexpr const char* kCameraIdKey = "cameraId";
constexpr const char* kPreviewRotateKey = "CameraPreviewRotate";
constexpr const char* kPreviewFlipKey = "CameraPreviewFlip";
constexpr const char* kTakePicRotateKey = "CameraTakePicRotate";
constexpr const char* kTakePicFlipKey = "CameraTakePicFlip";
constexpr const char* kScreenRotateKey = "ScreenRotate";

} // namespace

CameraCorrection CameraCorrection::Stored()
{
    // Only the camera id has a default of its own, as 0 is a real camera and could not stand for
    // none.
    return {.cameraId = Preferences::GetInt(kCameraIdKey, kNoCamera),
            .preview = {Preferences::GetInt(kPreviewRotateKey), Preferences::GetInt(kPreviewFlipKey)},
            .takePic = {Preferences::GetInt(kTakePicRotateKey), Preferences::GetInt(kTakePicFlipKey)}};
}

void CameraCorrection::Store() const
{
    Preferences::SetInt(kCameraIdKey, cameraId);
    Preferences::SetInt(kPreviewRotateKey, preview.rotate);
    Preferences::SetInt(kPreviewFlipKey, preview.flip);
    Preferences::SetInt(kTakePicRotateKey, takePic.rotate);
    Preferences::SetInt(kTakePicFlipKey, takePic.flip);
    Preferences::Save();
}

std::string CameraCorrection::GetCameraConfig(Mode mode) const
{
    const auto [rotate, flip] = mode == TakePic ? takePic : preview;
    // A square screen counts as 0, like a wide one.
    const int screenType = Screen().width < Screen().height ? 1 : 0;
    // Camera 0 in Preview, turned by 90 degrees and mirrored on an upright screen, gives
    // 90,1,0,1,0.
    return fmt::format("{},{},{},{},{}", rotate, flip, cameraId, screenType, int(mode));
}

void CameraCorrection::SendToTry(Mode mode) const
{
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_CAMERA_SET_TEST, GetCameraConfig(mode));
}

void CameraCorrection::SendToKeep() const
{
    // One message carries the orientation of one mode, so keeping both takes two.
    for (const Mode mode : {Preview, TakePic})
        MessageBridge::SendMessage(MessageSchemas::SYSTEM_CAMERA_SET_OK, GetCameraConfig(mode));
}

int ScreenRotation::Stored()
{
    return Preferences::GetInt(kScreenRotateKey, kUnlocked);
}

void ScreenRotation::Store(int orientation)
{
    Preferences::SetInt(kScreenRotateKey, orientation);
    Preferences::Save();
}

void ScreenRotation::Lock(int orientation)
{
    // Locking takes two messages, and the orientation goes last.
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_CLOSE);
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_SET, std::to_string(orientation));
}

void ScreenRotation::Unlock()
{
    MessageBridge::SendMessage(MessageSchemas::SYSTEM_SCREEN_ROTATE_OPEN);
}

void SendStoredCameraConfiguration()
{
    if (const CameraCorrection stored = CameraCorrection::Stored(); stored.cameraId != CameraCorrection::kNoCamera)
        stored.SendToKeep();
}

void SendStoredScreenRotation()
{
    // Orientation 0 is a valid lock, so the sign decides and not whether the value is zero.
    if (const int orientation = ScreenRotation::Stored(); orientation >= 0)
        ScreenRotation::Lock(orientation);
    else
        ScreenRotation::Unlock();
}

} // namespace Zelto
