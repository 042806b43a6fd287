#pragma once

#include <string>

// The host keeps nothing of what a parent has chosen in the settings, so the home screen tells it at every arrival.
namespace Zelto {

/// Which camera the host uses, and how it turns and mirrors what that camera sees.
struct CameraCorrection
{
    static constexpr int kNoCamera = -1;
    enum Mode
    {
        Preview = 0,
        TakePic = 1
    };
    struct Orientation
    {
        int rotate = 0; ///< In degrees.
        int flip = 0;   ///< 1 when mirrored.
    };

    int cameraId = kNoCamera;
    Orientation preview, takePic;

    static CameraCorrection Stored();
    void Store() const;

    Orientation& Of(Mode mode) { return mode == TakePic ? takePic : preview; }
    /// The host's text for one mode, on the screen as it is now.
    std::string GetCameraConfig(Mode mode) const;
    void SendToTry(Mode mode) const;
    void SendToKeep() const;
};

/// An orientation from 0 to 3 that the screen is locked in, or kUnlocked.
namespace ScreenRotation {

constexpr int kUnlocked = -1;

int Stored();
void Store(int orientation);
void Lock(int orientation);
void Unlock();

} // namespace ScreenRotation

/// Nothing until a camera has been chosen on the correction page.
void SendStoredCameraConfiguration();
void SendStoredScreenRotation();

} // namespace Zelto
