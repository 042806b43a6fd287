#pragma once

#include <string_view>

#include "engine/gfx/sprite.h"
#include "foundation/prelude.h"

/// Pixels count from the bottom left.
namespace Varnoki::Utils::TextureUtils {

/// A new texture of the block around a centre. A block that reaches outside the source fails.
TexturePtr Sub(Texture& source, int width, int height, int centerX, int centerY);
TexturePtr Sub(Texture& source, const Rect& rect);

/// A copy of texture1 with every pixel of texture2 that is not wholly transparent, unblended.
/// None, and a log line, when their sizes differ.
TexturePtr Merge(Texture& texture1, Texture& texture2);

/// The first of exactly this name, or none.
SpritePtr SelectSprite(const SpriteSheet& sprites, std::string_view name);

} // namespace Varnoki::Utils::TextureUtils

namespace Zelto {
namespace TextureUtils = Varnoki::Utils::TextureUtils;
}
