#pragma once

#include "desktop/table/table.h"
#include "engine/gfx/bitmap.h"

namespace desk {

/// The table of this run, which the vision library is looking at. Fails while the doors are closed.
Table& TheTable();

/// What the tablet's camera sees of it now.
engine::Bitmap CameraPicture();

engine::Bitmap ToBitmap(const Picture& picture);

} // namespace desk
