#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// A level's picture of the album wears the child's drawings. Those that got a face in the story keep it: its part
/// "face1" belongs on the part "drawing1", and so on.
void DressKeepsake(const Ref<Puppet>& keepsake, const std::string& skin);

} // namespace Zelto::Draw
