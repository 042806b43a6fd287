/*
 * Repeats scale tweens, with isPlay as the latch: the frame that finds it clear sets it and starts
 * a sequence, and the sequence's completion clears it for the next round.
 */
#include "foundation/motion/ping_pong.h"

#include "engine/motion/tween.h"

namespace Zelto {
namespace {

constexpr float kPulseRestSeconds = 1;

} // namespace

COMPONENT(PingPongScale);
COMPONENT(PingPongBtn);

void PingPongScale::OnFrame()
{
    if (std::exchange(isPlay, true))
        return;
    Sequence()
        .Append(TweenScale(object(), toScale, time))
        .Append(TweenScale(object(), fromScale, time))
        .OnComplete({this, [this] { isPlay = false; }})
        .InRealTime(); // The buttons of a pause beckon too.
}

void PingPongBtn::OnFrame()
{
    if (std::exchange(isPlay, true))
        return;
    const Sequence pulses;
    for (const float scale : {toScale, fromScale, toScale, fromScale})
        pulses.Append(TweenScale(object(), scale, time));
    // The scale is already at fromScale, so this last tween only waits. By default a round takes 4
    // × 0.4 + 1 = 2.6 seconds.
    pulses.Append(TweenScale(object(), fromScale, kPulseRestSeconds)).OnComplete({this, [this] { isPlay = false; }});
}

} // namespace Zelto
