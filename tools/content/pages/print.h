#pragma once

#include "tools/content/pages/page_source.h"
#include "tools/content/pages/palette.h"
#include "tools/content/pages/patch.h"

namespace content {

/// A part of a page that the game knows of: a thing to point at, a dot, a field to colour.
struct PageTarget
{
    Outline outline;
    const Placed* thing = nullptr;
    Outline area; ///< On a find page, where a finger finds it.
};

/// A page as it is printed. All its texts are SVG shapes in the page's units.
struct Print
{
    std::string unsolved;
    std::string solved; ///< With the figure in its colours; empty where a page has no figure.
    std::vector<PageTarget> targets;
};

/// Lays the page out, and fails if it cannot be played.
Print PrintOf(Job& job, const PageSource& page);

/// An SVG of the given size in pixels that shows this part of the shapes.
std::string Framed(const std::string& shapes, Point from, Point size, int width, int height);
std::string PathOf(const Outline& outline);

} // namespace content
