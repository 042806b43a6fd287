#pragma once

#include "games/frame/drawing/story.h"

namespace Zelto::DrawRENK {

using Draw::Turn;

/// The root of the pack's voices, a folder for each story, and of its folder "effect".
inline constexpr char RENK_audioPath[] = "DrawRENK/Audios";

/// The pack's sixteen. Each stands in its view's .cpp.
inline constinit Draw::StoryTable stories;

/// What each page's narration ends with.
inline const Draw::NarrationLine kWatch{"draw2_common_os01"};
/// For a drawing that the story gives a face.
inline const Draw::NarrationLine kFaceGrows{"draw2_common_os02"};

} // namespace Zelto::DrawRENK
