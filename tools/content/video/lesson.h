#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// NAME.lesson.svg becomes a whole page to draw on: its label.json, print and skins, and a picture and a teaching video
/// for each variant. See docs/packs.md.
void MakeLesson(Job& job);

} // namespace content
