#pragma once

#include "engine/gfx/texture.h"

namespace engine {

/// Where a glyph lies in the pages that hold all that were drawn lately.
struct CachedGlyph
{
    TexturePtr page; ///< None for a blank.
    Rect uv;
    Rect place; ///< In ems from the pen.
};

CachedGlyph FindGlyph(char32_t character, int pixelsPerEm, bool bold);

} // namespace engine
