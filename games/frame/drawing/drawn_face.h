#pragma once

#include "engine/gfx/bitmap.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// Where a face belongs on a drawing, in shares of the picture, from its lower left corner.
struct FacePlace
{
    Vec2 middle;       ///< Between the eyes.
    float breadth = 0; ///< From eye to eye.
    float drawn = 0;   ///< How surely there is one already, with eyes and a mouth, as log odds.

    bool IsDrawn() const { return drawn > 1; }
    /// Berries and pips easily look like a face, and two faces do less harm than none.
    bool IsDrawnOnFood() const { return drawn > 4.5f; }
};
/// On the face or the eyes that the child has drawn, or else on the head, wherever the drawing has it: a lion's above
/// its body or beside it, a flower's in the middle of its petals. A photo may be yellow, dim, unevenly lit and grainy.
/// None on an empty picture.
std::optional<FacePlace> PlaceForFace(const Bitmap& drawing);

/// Whether the child has drawn a face on the fruit or the pancake in the picture file at this path, or in this part of
/// it, in fractions from its lower left; false if there is none. For a worker thread.
bool FoodHasFace(const std::string& path, const Rect& part = {{0, 0}, {1, 1}});

} // namespace Zelto::Draw
