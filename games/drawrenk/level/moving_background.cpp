/*
 * Moves each layer along the direction by speed and frame time, and sets it back by `span` once
 * its distance along that direction reaches `threshold`.
 */
#include "games/drawrenk/level/moving_background.h"

#include "engine/time/clock.h"

namespace Zelto::DrawRENK {

void MovingBackground::BGMove() const
{
    if (!IsBgMove)
        return;
    for (const Ref<Object>& layer : bgs) {
        const Vec3 place = layer->LocalPosition();
        const bool isThrough = place.x * direction.x + place.y * direction.y >= threshold;
        // The step back is added to the normal step, so what a layer went beyond the threshold is
        // kept and no gap opens. With kLeft, speed 1000, threshold 1000, span 2000 and a frame of
        // 0.02 s, a layer at x = -1000 moves by 1980 to 980.
        const Vec2 way = direction * (Clock::FrameTime() * bgSpeed - (isThrough ? span : 0));
        layer->SetLocalPosition(place + Vec3{way.x, way.y, 0});
    }
}

} // namespace Zelto::DrawRENK
