#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Keeps asking the vision library how the mirror sits, and passes on only what is steady.
class ReflectorInstallController final : public Component
{
public:
    /// So many equal reports in a row make a state.
    static constexpr int INSTALLED_STATE_COUNT = 3;

    /// Calls back with a state of ReflectorService, also with the same one again. The asking ends at a success, or
    /// when the object is hidden.
    void Check(Callback<int> callback);

private:
    void OnShown() override;
    void OnHidden() override;
    Routine Poll();
    void OnReflectorState(int state);

    Callback<int> mCallback;
    TaskHandle mPolling;
    int mLastState = 0, mEqualInARow = 0;
};

} // namespace Zelto
