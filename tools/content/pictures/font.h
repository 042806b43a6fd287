#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// NAME.font names an installed font, as fc-match would take it, and becomes NAME.ttf.
void MakeFont(Job& job);

} // namespace content
