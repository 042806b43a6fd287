#pragma once

#include <string_view>
#include <vector>

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

using Rows = std::vector<std::string_view>;

/// A drawing on clear paper, of which each # is a pixel.
inline Bitmap Drawn(const Rows& rows)
{
    Bitmap drawing(int(rows.front().size()), int(rows.size()));
    for (int row = 0; row < drawing.height; ++row)
        for (int x = 0; x < drawing.width; ++x)
            drawing(x, row).a = rows[row][x] == '#' ? 255 : 0;
    return drawing;
}

} // namespace Zelto::Draw
