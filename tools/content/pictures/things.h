#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// Each word in NAME.things names a picture of the library, and becomes WORD.png. "words-of label.json" stands for all
/// words of the word runner.
void MakeThings(Job& job);

} // namespace content
