#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

bool IsDrawn(const Bitmap& drawing, int x, int row);

/// Where a figure of this breadth sits on a drawing that stands upright: on the hull and not on the mast, and beside
/// the mast if there is room. All in shares of the picture, from its lower left corner.
Vec2 SeatOn(const Bitmap& drawing, float breadth);
/// The same for the picture file at this path; the middle of its upper edge if there is none.
Vec2 SeatOn(const std::string& path, float breadth);

/// How high the drawing is in the middle of its picture, whatever thin thing rises there. As a share of the picture.
float HeightInMiddle(const Bitmap& drawing);
/// The same for the picture file at this path; all of it if there is none.
float HeightInMiddle(const std::string& path);

/// All that is thick, as a kite without its string and tail. The picture keeps its size.
Bitmap ThickPartOf(const Bitmap& drawing);

/// The middle of all that is thick. In shares of the picture, from its lower
/// left corner.
Vec2 BodyOf(const Bitmap& drawing);
/// The same for the picture file at this path; the middle of the picture if there is none.
Vec2 BodyOf(const std::string& path);

} // namespace Zelto::Draw
