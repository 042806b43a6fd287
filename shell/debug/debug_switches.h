#pragma once

#include "engine/storage/preferences.h"
#include "foundation/app/host_values.h"

namespace Zelto {

/// The stored switches of the debug page, for those who only read them.
struct DebugSwitches
{
    static constexpr char kSkipInstallDeviceKey[] = "debug-skip-install-device";
    static constexpr char kCameraShowKey[] = "debug-show-camera";

    /// Holds outside debug mode too.
    static bool IsSkipInstallDevice() { return engine::Preferences::GetInt(kSkipInstallDeviceKey) == 1; }
    /// The stored switch alone.
    static bool IsCameraShow() { return engine::Preferences::GetInt(kCameraShowKey) == 1; }
    /// Whether a scene is to show what the camera sees.
    static bool WantsPreview() { return HostValues::DEBUG && IsCameraShow(); }
};

} // namespace Zelto
