#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// Where a face belongs on a drawing, in shares of the picture, from its lower left corner.
struct FacePlace
{
    Vec2 middle;          ///< Between the eyes.
    float breadth = 0;    ///< From eye to eye.
    bool isDrawn = false; ///< There is one already, with eyes and a mouth.
};
/// On the face or the eyes that the child has drawn, or else on the head, wherever the drawing has it: a lion's above
/// its body or beside it, a flower's in the middle of its petals. A photo may be yellow, dim, unevenly lit and grainy.
/// None on an empty picture.
std::optional<FacePlace> PlaceForFace(const Bitmap& drawing);

/// Whether the child has drawn a face: eyes, be it a monster's one or three, and below them a mouth.
bool HasFace(const Bitmap& drawing);
/// The same for the picture file at this path, or this part of it, in fractions from its lower left; false if there is
/// none. For a worker thread.
bool HasFace(const std::string& path, const Rect& part = {{0, 0}, {1, 1}});

} // namespace Zelto::Draw
