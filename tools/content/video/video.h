#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// The storyboard NAME.video becomes NAME.webm: VP8, with a Vorbis sound track.
void MakeVideo(Job& job);

} // namespace content
