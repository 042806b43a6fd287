#pragma once

// A story gives the child's drawing a face and limbs, whatever it is. These see to it that there is a body for them.

#include "desktop/table/picture.h"

namespace desk::vision {

/// The ink inside `within`, without the small marks that lie far from the drawing.
Picture WithoutSpecks(const Picture& ink, const Rect& within);

/// Paper that is in several pieces is filled out behind to the shape of a string drawn tight around it.
void MakeOnePiece(Picture& paper);
/// The same for paper that is deeply cut into: a face needs something to lie on.
void MakeSolid(Picture& paper);

/// Lays an oval of paper where a figure has its face and its limbs begin. A plump drawing hides it.
void PutTorso(Pen& pen, const Rect& torso);

} // namespace desk::vision
