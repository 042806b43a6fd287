#pragma once

#include "desktop/table/table.h"

namespace desk {

struct Layer
{
    PicturePtr picture;
    Rect place; ///< On the table.
};

/// The table and all that lies on it, the lowest first.
std::vector<Layer> LayersOf(const Layout& layout);

/// What the camera sees: the table, shifted if the mirror sits wrong, and the ceiling if there is none.
Picture Photograph(const Layout& layout, int width = int(kViewSize.x), int height = int(kViewSize.y));

} // namespace desk
