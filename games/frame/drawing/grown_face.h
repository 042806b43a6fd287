#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// The figure wears this skin, and its part `face`, 105 units from eye to eye, comes to where the drawing on the part
/// `drawing` has its head. A face that the child has drawn stays alone.
void GrowFace(const Ref<Puppet>& figure, std::string_view drawing, const std::string& face, const std::string& skin);

} // namespace Zelto::Draw
