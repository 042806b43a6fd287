#pragma once

#include "engine/motion/tween.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Runs one tween on its object, as a scene file describes it. No shipped scene has it.
class TweenHelper final : public Component
{
public:
    enum class TweenType
    {
        Rotate,
        Move,
        Scale,
        Fade
    };

    bool isAutoStart = true;
    TweenType mTweenType = TweenType::Rotate;
    float duration = 0;
    Ease easeType = kDefaultEase;
    int loopValue = 1; ///< −1 is endless.
    /// Goes between the end value and the start value without end, in place of the loops.
    bool isPingPong = false;
    Turn rotateMode = Turn::Shortest;
    Vec3 vStartValue, vEndValue;          ///< For Rotate and Move.
    float fStartValue = 0, fEndValue = 0; ///< For Scale and Fade.
    FIELDS(isAutoStart, mTweenType, duration, easeType, loopValue, isPingPong, rotateMode, vStartValue, vEndValue,
           fStartValue, fEndValue)

    /// Where TweenStart goes. Only the automatic start sets them to the end values.
    Vec3 targetV;
    float targetF = 0;

    void TweenStart();

private:
    void OnStarted() override;
    Tween TweenToTarget();
    void TurnAround();
};

} // namespace Zelto
