#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The first scene after the boot: asks a parent for consent, once for each installation, and opens the login.
class PermissionScene final : public Component
{
    void OnStarted() override;
};

} // namespace Zelto
