#pragma once

#include "engine/gfx/painter.h"
#include "engine/text/text_layout.h"

namespace engine {

/// Draws a text into a rectangle, y upwards; it may reach beyond it. `anchor` says where it sits: 0,1 is the upper
/// left and 0.5,0.5 the middle.
///
/// Glyphs are made for the view's scale, and sharper only where `place` enlarges them much: a text that pops up or
/// pulses costs no more than one at rest.
void DrawText(Painter& painter, const TextLayout& layout, const Affine& place, const Rect& rect, Vec2 anchor,
              Color color);

} // namespace engine
