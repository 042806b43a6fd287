#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// Each word in NAME.things names a picture of the library, and becomes WORD.png.
void MakeThings(Job& job);

} // namespace content
