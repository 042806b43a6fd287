#pragma once

#include <algorithm>

#include "engine/gfx/texture.h"
#include "foundation/utils/geometry.h"

namespace Zelto {

/// The square of pixels around `rect`, which is in fractions of the page, pushed inside the picture. It may be empty.
inline engine::PixelRect SquareAround(const Rect2f& rect, const engine::Texture& page)
{
    const int width = page.Width(), height = page.Height();
    const int side = std::max(int(rect.Width() * width), int(rect.Height() * height));
    const int half = std::clamp(side, 0, std::min(width, height)) / 2;
    const int x = std::clamp(int(rect.CenterX() * width), half, width - half);
    const int y = std::clamp(int(rect.CenterY() * height), half, height - half);
    return {x - half, height - half - y, 2 * half, 2 * half};
}

} // namespace Zelto
