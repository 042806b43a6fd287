#pragma once

#include <string>

#include "tools/content/frame/job.h"

namespace content {

/// NAME.svg becomes NAME.png, one pixel a unit.
void MakePng(Job& job);

/// NAME.jpg.svg becomes NAME.jpg.
void MakeJpeg(Job& job);

/// NAME.sheet.svg becomes NAME.png and NAME.sheet, with a line "NAME LEFT TOP WIDTH HEIGHT" for each sprite.
void MakeSheet(Job& job);

/// Of an SVG that stands alone.
std::string PngOf(const std::string& svg);
std::string JpegOf(const std::string& svg);

} // namespace content
