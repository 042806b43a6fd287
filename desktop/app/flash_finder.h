#pragma once

#include "engine/gfx/bitmap.h"

namespace desk {

/// Finds what shows, or is missing, for a single frame: that frame differs from both its neighbours, and these are
/// alike.
class FlashFinder
{
public:
    /// Takes the next frame, always of one size, and says whether the one BEFORE it was such a flash.
    bool Look(engine::Bitmap picture);

private:
    engine::Bitmap mLast, mBeforeLast;
};

} // namespace desk
