#pragma once

// A story gives the child's drawing a face and limbs, whatever it is. These see to it that there is a body for them.

#include "desktop/table/picture.h"

namespace desk::vision {

/// The ink inside `within`, without the small marks that lie far from the drawing.
Picture WithoutSpecks(const Picture& ink, const Rect& within);

/// Paper that is in several pieces, or deeply cut into, is filled out to the shape of a string drawn tight around it.
void MakeOnePiece(Picture& paper);

/// Lays an oval of paper where a figure has its face and its limbs begin: in the middle of `place`, or towards the edge
/// at which the drawing will lie (`align` is as for Fitted). A plump drawing hides it.
void PutTorso(Pen& pen, const Rect& place, Vec2 align);

} // namespace desk::vision
