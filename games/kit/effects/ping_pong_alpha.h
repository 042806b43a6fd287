#pragma once

#include "engine/motion/tween.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Blinks the image on its object, afresh each time that is shown.
class PingPongAlpha final : public Component
{
public:
    float mFromValue = 0, mToValue = 1;
    float mDuration = 0.5f;   ///< Of each fade,
    float mWaitInterval = 0;  ///< and of the rest after it.
    bool isAutoStart = false; ///< Changes nothing: being shown has started the blinking already.
    FIELDS(mFromValue, mToValue, mDuration, mWaitInterval, isAutoStart)

    /// Counts from the next fade on.
    void Pingpong(float fromValue, float toValue, float duration, float waitInterval);

private:
    void OnShown() override;
    void OnHidden() override;
    Routine Blink();

    Tween mFade;
};

} // namespace Zelto
