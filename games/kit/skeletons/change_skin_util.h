#pragma once

#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

/// Puts the atlas that was made from a child's drawing on a puppet, and so on all that share its figure.
namespace Zelto::ChangeSkinUtil {

/// Reads the file afresh. If it holds no picture, or the puppet is gone, the skin stays and `done` does not run.
void ChangeSkeletonSkin(Ref<Puppet> puppet, const std::string& imageFile, Action done = {});
void ChangeSkeletonSkin(Ref<Puppet> puppet, TexturePtr texture);

} // namespace Zelto::ChangeSkinUtil
