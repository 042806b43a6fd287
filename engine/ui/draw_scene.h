#pragma once

#include "engine/gfx/painter.h"

namespace engine {

class Object;

/// Draws all canvases as the screen shows them, fitted into a rectangle of the painter's view and clipped to it.
/// It paints no background. A graphic that fails is logged and switched off.
void DrawScene(Painter& painter, const Rect& screen);

/// Draws one object and what lies under it, wherever it stands: `place` takes its own plane into the painter's view.
void DrawObject(Painter& painter, Object& object, const Affine& place);

/// What the screen shows now, at its own size. Needs a GlContext.
Bitmap PictureOfScene(Painter& painter, Color background = {0, 0, 0});

} // namespace engine
