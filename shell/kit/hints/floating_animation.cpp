/*
 * Moves the object along a cosine, up to 15 units above and below its resting place.
 */
#include "shell/kit/hints/floating_animation.h"

#include "engine/base/random.h"

#include <numbers>

namespace Zelto {
namespace {

constexpr float kFloatHeight = 15;

} // namespace

COMPONENT(FloatingAnimation);

void FloatingAnimation::OnStarted()
{
    mRestPosition = object().LocalPosition();
    // A random start within half a turn either way keeps neighbours from floating in step.
    mPhase = RandomStream(RandomBits()).Between(-1, 1) * std::numbers::pi;
}

void FloatingAnimation::OnFrame()
{
    mPhase += INCREASE;
    object().SetLocalPosition(mRestPosition + Vec3{0, kFloatHeight * float(std::cos(mPhase)), 0});
}

} // namespace Zelto
