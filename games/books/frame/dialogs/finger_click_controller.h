#pragma once

#include "engine/motion/tween.h"
#include "engine/particles/particles.h"
#include "foundation/prelude.h"

namespace Zelto::PictureBook {

/// A hand that taps on the button which it is laid into, as its child "FingerAnim" (Books/FingerAnim).
class FingerClickController final : public Component
{
public:
    bool isUp = true;         ///< False turns it upside down.
    bool isAutoStart = false; ///< It shows itself at its start.
    FIELDS(isUp, isAutoStart)

    void SetFingerActive(bool isActive);

private:
    void OnBuilt() override;
    void OnStarted() override;

    Ref<Object> mHand;
    Ref<Particles> mWave;
    Vec3 mHandAtRest;
    Tween mTapping;
    bool mWasSet = false;

public:
    // Nothing calls what follows.
    /// The hand goes on.
    void StopWave() { mWave->Stop(); }
};

} // namespace Zelto::PictureBook
