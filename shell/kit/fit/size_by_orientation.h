#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Gives its object one size on an upright screen, and another on a lying one, where a canvas unit is smaller.
class SizeByOrientation final : public Component
{
public:
    Vec2 portrait{180, 240}, landscape{240, 320};
    FIELDS(portrait, landscape)

private:
    void OnShown() override { OnFrame(); }
    void OnFrame() override;
};

} // namespace Zelto
