#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// For a scene whose things would no longer fit if the tablet were turned: the screen stays as it is until it ends.
class KeepsOrientation final : public Component
{
    void OnShown() override;
    void OnHidden() override;
};

} // namespace Zelto
