#pragma once

#include "engine/storage/preferences.h"

namespace Zelto {

/// The stored switches of the debug page, for those who only read them.
struct DebugSwitches
{
    static constexpr char kSkipInstallDeviceKey[] = "debug-skip-install-device";
    static constexpr char kCameraShowKey[] = "debug-show-camera";

    /// Holds outside debug mode too.
    static bool IsSkipInstallDevice() { return engine::Preferences::GetInt(kSkipInstallDeviceKey) == 1; }
    /// Callers also ask for App::DEBUG.
    static bool IsCameraShow() { return engine::Preferences::GetInt(kCameraShowKey) == 1; }
};

} // namespace Zelto
