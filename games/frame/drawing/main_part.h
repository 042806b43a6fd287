#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// The drawing without the sun, the cloud or the name that was drawn beside it and that only a strip of paper joins to
/// it. The picture keeps its size. Open outlines are filled with paper, as they were cut out.
Bitmap MainPartOf(const Bitmap& drawing);

} // namespace Zelto::Draw
