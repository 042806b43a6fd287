#pragma once

#include "tools/content/video/storyboard.h"

namespace content {

/// The storyboard NAME.video becomes NAME.webm: VP8, with a Vorbis sound track.
void MakeVideo(Job& job);

/// `cues` is any text that stands for the storyboard's times and words; `place` is named if it fails.
std::string VideoOf(const Storyboard& board, const std::string& place, const std::string& cues);

} // namespace content
