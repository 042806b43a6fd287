#pragma once

// The host keeps nothing of what a parent has chosen in the settings, so the home screen tells it at every arrival.
namespace Zelto {

/// Nothing until a camera has been chosen on the correction page.
void SendStoredCameraConfiguration();
void SendStoredScreenRotation();

} // namespace Zelto
