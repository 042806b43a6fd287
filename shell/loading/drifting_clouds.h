#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Moves the two strips of clouds below it to the left without end.
class DriftingClouds final : public Component
{
    void OnFrame() override;
};

} // namespace Zelto
