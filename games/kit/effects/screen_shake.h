#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Jolts the whole picture to and fro for a moment.
class ScreenShake : public Component
{
public:
    float shakeLevel = 5;   ///< How far the offsets spread.
    float setShakeTime = 1; ///< Seconds.
    float shakeFps = 45;    ///< At most so many offsets a second.
    FIELDS(shakeLevel, setShakeTime, shakeFps)

    /// A shake that is running starts over.
    void Shake();

protected:
    void OnFrame() override;
    void OnHidden() override;

private:
    bool IsShaking() const { return shakeTime > 0; }

    float shakeTime = 0; ///< That is left.
    float frameTime = 0; ///< Since the last offset.
};

} // namespace Zelto
