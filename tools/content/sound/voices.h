#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// Each line of NAME.voices (clip, seconds, sentence) becomes CLIP.ogg.
void MakeVoices(Job& job);

} // namespace content
