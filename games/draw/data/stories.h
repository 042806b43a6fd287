#pragma once

#include "games/frame/drawing/story.h"

namespace Zelto::Draw {

/// The pack's sixteen. Each stands in its view's .cpp.
inline constinit StoryTable stories;

// The words of their records.

using enum MascotState::Repeat;

inline const NarrationLine kReady{"os_food03_05"}, kWatch{"os_food01_06"};
/// For a drawing that the story gives a face.
inline const NarrationLine kFaceGrows{"os_face"};

} // namespace Zelto::Draw
