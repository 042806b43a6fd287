#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// Whether the child has drawn a face: two eyes side by side, and below them a mouth.
bool HasFace(const Bitmap& drawing);
/// The same for the picture file at this path; false if there is none. For a worker thread.
bool HasFace(const std::string& path);

} // namespace Zelto::Draw
