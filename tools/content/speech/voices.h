#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// Each line of NAME.voices (clip, seconds, sentence) becomes CLIP.ogg.
void MakeVoices(Job& job);

/// For proofreading: each sentence of a table with the time that it takes, and below it how it is spoken.
std::string ListingOfVoices(const std::string& source);

} // namespace content
