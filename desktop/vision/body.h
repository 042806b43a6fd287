#pragma once

// A story gives the child's drawing a face and limbs, whatever it is. These see to it that there is a body for them.

#include "desktop/table/picture.h"

namespace desk::vision {

/// The ink inside `within`, without the small marks that lie far from the drawing.
Picture WithoutSpecks(const Picture& ink, const Rect& within);

/// Paper in several pieces is joined by what lies between them, with round corners.
void MakeOnePiece(Picture& paper);
/// The same, and what is deeply cut into is filled out behind.
void MakeSolid(Picture& paper);

/// The figure fills most of the oval where it gets its face, and where its limbs begin.
bool HasBody(const Picture& figure, const Rect& torso);
/// Cuts it out with a broader rim.
void Widen(Picture& figure, int rim);

} // namespace desk::vision
