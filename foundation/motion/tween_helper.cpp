/*
 * Builds a tween from the component's fields and runs it towards targetV or targetF, depending on
 * the type. In ping-pong mode each completed tween calls TurnAround, which swaps the targets and
 * starts a new one.
 */
#include "foundation/motion/tween_helper.h"

namespace Zelto {

COMPONENT(TweenHelper);

void TweenHelper::OnStarted()
{
    if (!isAutoStart)
        return;
    targetV = vEndValue;
    targetF = fEndValue;
    TweenStart();
}

void TweenHelper::TweenStart()
{
    const Tween tween = TweenToTarget().SetEase(easeType);
    // Ping-pong ignores loopValue; otherwise a loopValue of 0 plays once.
    if (isPingPong)
        tween.OnComplete({this, &TweenHelper::TurnAround});
    else
        tween.SetLoops(loopValue == 0 ? 1 : loopValue);
}

Tween TweenHelper::TweenToTarget()
{
    switch (mTweenType) {
    case TweenType::Rotate: return TweenAngles(object(), targetV, duration, rotateMode);
    case TweenType::Move: return TweenLocalPosition(object(), targetV, duration);
    case TweenType::Scale: return TweenScale(object(), targetF, duration);
    case TweenType::Fade: break;
    }
    return TweenAlpha(Get<Graphic>(), targetF, duration);
}

void TweenHelper::TurnAround()
{
    // Any target other than the start value turns back to the start, so after the automatic start
    // the second leg goes there.
    targetV = targetV == vStartValue ? vEndValue : vStartValue;
    targetF = targetF == fStartValue ? fEndValue : fStartValue;
    TweenStart();
}

} // namespace Zelto
