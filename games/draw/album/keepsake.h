#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// A level's picture of the album wears the child's drawings. Where a child has drawn a face, that stays alone: the
/// part "face1" belongs to the drawing on "drawing1", and so on. On a part "string", "drawing" hangs by its body.
void DressKeepsake(const Ref<Puppet>& keepsake, const std::string& skin);

} // namespace Zelto::Draw
