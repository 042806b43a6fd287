#pragma once

#include "engine/gfx/painter.h"

namespace engine {

/// Draws, too small to be seen, in each of the ways in which scenes are drawn. A driver makes its programs and layers
/// at their first use, which would otherwise hold up a frame in the middle of a game. The painter must have a target,
/// and what is drawn on it afterwards covers the traces.
void Rehearse(Painter& painter);

} // namespace engine
