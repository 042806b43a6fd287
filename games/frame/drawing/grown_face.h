#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"
#include "games/frame/drawing/worn_drawing.h"

namespace Zelto::Draw {

/// The figure wears this drawing. If it has a part "face1", 200 units from eye to eye, that comes to where the drawing
/// on "drawing1" has its head; for page 2 these are "face2" and "drawing2". A face that the child has drawn stays
/// alone.
void GrowFace(const Ref<Puppet>& figure, int page, const WornDrawing& drawing);

} // namespace Zelto::Draw
