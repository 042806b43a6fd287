#pragma once

#include "engine/gfx/bitmap.h"

// The app's one typeface, the built-in Fonts/main.ttf. Lengths are in ems: shares of the font size.
// Without that file there is one log line, and texts take their room but stay blank. A character that the typeface
// lacks, such as an emoji, is left out.

namespace engine {

/// How far the pen moves on after a character, whatever the size.
float AdvanceOf(char32_t character);

/// White, with the shape in its alpha and an empty rim.
struct GlyphPicture
{
    Bitmap bitmap; ///< Empty for a blank.
    Rect place;    ///< In ems from the pen, which stands on the baseline.
};

GlyphPicture RenderGlyph(char32_t character, int pixelsPerEm, bool bold);

} // namespace engine
