/*
 * Fades an image between two alphas without end, in a routine that starts as the object is shown
 * and stops, with its tween, as it is hidden.
 */
#include "games/kit/effects/ping_pong_alpha.h"

#include "engine/ui/image.h"

namespace Zelto {

COMPONENT(PingPongAlpha);

void PingPongAlpha::Pingpong(float fromValue, float toValue, float duration, float waitInterval)
{
    mFromValue = fromValue;
    mToValue = toValue;
    mDuration = duration;
    mWaitInterval = waitInterval;
}

void PingPongAlpha::OnShown()
{
    Start(Blink());
}

void PingPongAlpha::OnHidden()
{
    StopTasks();
    mFade.Kill();
}

Routine PingPongAlpha::Blink()
{
    const Ref<Graphic> image = Get<Image>();
    for (;;) {
        image->SetAlpha(mFromValue);
        mFade = TweenAlpha(image, mToValue, mDuration);
        // The tween runs beside the routine, so the wait has to cover the fade as well as the
        // rest.
        co_await Seconds(mDuration + mWaitInterval);
        mFade = TweenAlpha(image, mFromValue, mDuration);
        co_await Seconds(mDuration + mWaitInterval);
    }
}

} // namespace Zelto
