#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Covers the screen invisibly and takes every tap for a while.
class TransparentMask final : public Component
{
public:
    /// A canvas has one mask: the end of any showing takes a later one down with it.
    static void Show(const Ref<Component>& owner, float seconds);
};

} // namespace Zelto
