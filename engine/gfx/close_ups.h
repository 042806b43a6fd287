#pragma once

#include "engine/gfx/texture.h"

namespace engine {

/// For a texture that will be zoomed into, while nobody looks. On a small screen it would begin as a coarse copy, and
/// the change to the fine one would cost a long frame in the middle of the zoom.
void PrepareForCloseUps(const Texture& texture);

} // namespace engine
