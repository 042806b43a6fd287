#pragma once

#include <deque>

#include "engine/gfx/bitmap.h"

namespace desk {

/// Finds what shows, or is missing, for a single frame: that frame differs from both its neighbours, and these are
/// alike. A figure that turns round looks the same when it is edge-on, but it also changes before and afterwards.
class FlashFinder
{
public:
    static constexpr int kFramesLate = 2;
    /// Takes the next frame, always of one size, and says whether the one that came so many frames before was a flash.
    bool Look(engine::Bitmap picture);

private:
    std::deque<engine::Bitmap> mFrames; ///< The last ones, with the frame in question in the middle.
};

} // namespace desk
