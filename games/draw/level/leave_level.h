#pragma once

namespace Zelto::Draw {

// Both go through the transfer scene, and make no sound.

/// To the map's page of levels.
void LeaveLevel();
void RestartLevel();

} // namespace Zelto::Draw
