#pragma once

#include "engine/particles/particles.h"
#include "foundation/prelude.h"

namespace Zelto {

/// A finger that keeps tapping on the place where its object stands (App/Hints/FingerAnimation).
class FingerAnimation final : public Component
{
public:
    bool _WaveEnabled = true; ///< Each tap makes a ripple.
    bool changeDepth = true;  ///< The finger is drawn one order above the hint's own UIDepth.
    FIELDS(_WaveEnabled, changeDepth)

    /// Makes the hint a child of the target, and points at that.
    void SetPosition(Ref<Object> target);
    void SetAnimationActive(bool active);

private:
    void OnBuilt() override;
    void OnCreated() override;
    void OnStarted() override;
    void RestartRipple();

    Ref<Object> mFinger;
    Ref<Particles> mRipple;
};

} // namespace Zelto
