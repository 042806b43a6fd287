#pragma once

#include "tools/content/video/storyboard.h"

namespace content {

/// The storyboard NAME.video becomes NAME.webm: VP8, with a Vorbis sound track.
void MakeVideo(Job& job);

/// `place` is named if it fails.
std::string VideoOf(const Storyboard& board, const std::string& place);

} // namespace content
