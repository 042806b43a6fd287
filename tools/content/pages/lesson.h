#pragma once

#include "tools/content/pages/page_source.h"

namespace content {

/// The video in which a hand draws a thing: its edge, the edges of its colours, and then the colours.
std::string LessonOf(Job& job, const Placed& thing);

} // namespace content
