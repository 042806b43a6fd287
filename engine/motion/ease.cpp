/*
 * Turns a tween's share of time into its share of the way. The In curves are written out, and Out
 * and InOut build the others by mirroring them, except for the sine, which has its own formula.
 */
#include "engine/motion/ease.h"

#include "engine/base/math.h"

namespace engine {
namespace {

constexpr float kBackOvershoot = 1.2f;
constexpr float kElasticPeriod = 0.3f;

float Square(float t)
{
    return t * t;
}

float Cube(float t)
{
    return t * t * t;
}

// Below 0 until t is about 0.55, so OutBack runs past its goal by about 5 percent before it
// settles.
float DrawBack(float t)
{
    return t * t * ((kBackOvershoot + 1) * t - kBackOvershoot);
}

float SwingUp(float t)
{
    // At 0 the formula would leave a small remainder instead of 0.
    return t == 0 ? 0 : std::exp2(10 * (t - 1)) * std::cos((t - 1) / kElasticPeriod * 360 * kRadiansPerDegree);
}

float Out(float (*in)(float), float t)
{
    return 1 - in(1 - t);
}

float InOut(float (*in)(float), float t)
{
    // With Square, 0.25 gives 0.125 and 0.75 gives 0.875.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

} // namespace

float Eased(Ease ease, float t)
{
    if (t <= 0 || t >= 1)
        return Clamp01(t);
    switch (ease) {
    case Ease::Linear: return t;
    case Ease::InQuad: return Square(t);
    case Ease::OutQuad: return Out(Square, t);
    case Ease::InOutQuad: return InOut(Square, t);
    case Ease::InCubic: return Cube(t);
    case Ease::OutCubic: return Out(Cube, t);
    case Ease::InOutCubic: return InOut(Cube, t);
    case Ease::InOutSine: return (1 - std::cos(t * 180 * kRadiansPerDegree)) / 2;
    case Ease::OutBack: return Out(DrawBack, t);
    case Ease::OutElastic: return Out(SwingUp, t);
    case Ease::InOutElastic: return InOut(SwingUp, t);
    }
    return t;
}

} // namespace engine
