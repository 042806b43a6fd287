/*
 * Moves both strips to the left in each frame and puts one that has gone a full width back on the
 * right, so that they take turns.
 */
#include "shell/loading/drifting_clouds.h"

#include "engine/time/clock.h"

namespace Zelto {
namespace {

constexpr float kCloudSpeed = 2; // world units a second
constexpr float kCloudStripWidth = 4000;

} // namespace

COMPONENT(DriftingClouds);

void DriftingClouds::OnFrame()
{
    for (const Ref<Object>& strip : {Get("CloudTrans"), Get("CloudTrans1")}) {
        // Scaled by the frame time to keep the speed apart from the frame rate: a frame of 0.05 s
        // moves a strip by 0.1 units.
        strip->MoveAlongOwnAxes({-kCloudSpeed * Clock::FrameTime(), 0});
        if (strip->LocalPosition().x <= -kCloudStripWidth)
            strip->SetLocalPosition({kCloudStripWidth, 0});
    }
}

} // namespace Zelto
