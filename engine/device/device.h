#pragma once

#include <functional>
#include <string>

#include "engine/base/callback.h"
#include "engine/base/math.h"

namespace engine {

/// What the machine is. The program around the app fills it in; the defaults are a good tablet standing upright.
struct Hardware
{
    int processorCount = 8;
    int systemMemoryMb = 4096;
    int graphicsMemoryMb = 1024;
    std::string model = "Tablet";
    bool hasGyroscope = true;
    Vec3 gravity{0, -1, 0}; ///< In g, along the device's own axes.
};

struct Orientations
{
    bool portrait = true, portraitUpsideDown = true, landscapeLeft = true, landscapeRight = true;
};

/// What the app asks of the machine. The program around it follows as far as it can.
struct DeviceSettings
{
    Orientations allowedOrientations; ///< The screen turns by itself among these.
    int qualityLevel = 2;             ///< 0 is the lowest.
    int targetFrameRate = 60;
    bool isGyroscopeEnabled = false;
    bool keepsScreenAwake = false;
    bool runsInBackground = false;
};

/// Main thread only.
namespace Device {

inline Hardware hardware;
inline DeviceSettings settings;

/// Zero while the gyroscope is missing or switched off.
Vec3 Gravity();

/// Sent with true when the app goes to the background, with false when it returns.
Event<bool>& PauseChanged();

/// In the system's browser. Anything but a plain http or https address is refused with an error line.
void OpenUrl(const std::string& url);

/// The program ends after the running frame.
void Quit();

// For the program around the app.

void SetPaused(bool paused);
bool IsPaused();
bool HasQuit();
/// Without one, addresses only show in the trace.
void SetBrowser(std::function<void(const std::string& url)> open);

} // namespace Device
} // namespace engine
