#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// The figure wears this skin. If it has a part "face1", 200 units from eye to eye, that comes to where the drawing on
/// "drawing1" has its head; for page 2 these are "face2" and "drawing2". A face that the child has drawn stays alone.
void GrowFace(const Ref<Puppet>& figure, int page, const std::string& skin);

} // namespace Zelto::Draw
