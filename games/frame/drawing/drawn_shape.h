#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// This part of a picture file, in fractions from its lower left. Fails if there is no such picture.
Bitmap LoadPart(const std::string& path, const Rect& part);

bool IsDrawn(const Bitmap& drawing, int x, int row);

/// In pixels, from the top.
struct Extent
{
    int left, top, right, bottom;
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
};
/// Of what is drawn in these rows. Empty, with no width, for nothing.
Extent ExtentOf(const Bitmap& picture, int fromRow, int toRow);
inline Extent ExtentOf(const Bitmap& picture)
{
    return ExtentOf(picture, 0, picture.height);
}

/// Where a figure of this breadth sits on a drawing that stands upright: on the hull and not on the mast, and beside
/// the mast if there is room. All in shares of the picture, from its lower left corner.
Vec2 SeatOn(const Bitmap& drawing, float breadth);

/// How high the drawing is in the middle of its picture, whatever thin thing rises there. As a share of the picture.
float HeightInMiddle(const Bitmap& drawing);

/// All that is thick, as a kite without its string and tail. The picture keeps its size.
Bitmap ThickPartOf(const Bitmap& drawing);

/// The middle of all that is thick. In shares of the picture, from its lower left corner.
Vec2 BodyOf(const Bitmap& drawing);

} // namespace Zelto::Draw
