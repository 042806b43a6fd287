#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// For developers: tries the test number and code of the build settings, and tells how it went. Keeps no account.
class LoginRequestSample final : public Component
{
private:
    void OnCreated() override;
};

} // namespace Zelto
