#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Watches the tablet's tilt. A device that cannot tell counts as upright.
class BracketInstallController final : public Component
{
public:
    /// It takes more upright samples in a row than this.
    static constexpr int INSTALLED_STATE_COUNT = 3;
    /// Upright is below this, in g.
    static constexpr float GRAVITY_Y = -0.8f;

    /// Calls back once, when the tablet has stood upright for a while. Hiding the object ends the check.
    void Check(Action callback);

private:
    void OnCreated() override;
    Routine WaitUntilUpright(Action callback);
};

} // namespace Zelto
