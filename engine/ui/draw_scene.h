#pragma once

#include "engine/gfx/painter.h"

namespace engine {

/// Draws all canvases as the screen shows them, fitted into a rectangle of the painter's view and clipped to it.
/// It paints no background. A graphic that fails is logged and switched off.
void DrawScene(Painter& painter, const Rect& screen);

/// What the screen shows now, at its own size. Needs a GlContext.
Bitmap PictureOfScene(Painter& painter, Color background = {0, 0, 0});

} // namespace engine
