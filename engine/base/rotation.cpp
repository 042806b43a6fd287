/*
 * Converts between turns and angles. Angles peels the factors of OfAngles off from the outside: y
 * from where forward points, then x, then z, each measured after undoing those already found.
 */
#include "engine/base/rotation.h"

namespace engine {
namespace {

/// Looking more nearly straight up or down than this, y and z turn about the same line.
constexpr float kLeastSlant = 1e-3f;

float DegreesOf(float sine, float cosine)
{
    return std::atan2(sine, cosine) / kRadiansPerDegree;
}

} // namespace

Rotation Rotation::OfAngles(Vec3 degrees)
{
    const auto [x, y, z] = degrees * kRadiansPerDegree;
    const Rotation aboutX{{1, 0, 0}, {0, std::cos(x), std::sin(x)}, {0, -std::sin(x), std::cos(x)}};
    const Rotation aboutY{{std::cos(y), 0, -std::sin(y)}, {0, 1, 0}, {std::sin(y), 0, std::cos(y)}};
    const Rotation aboutZ{{std::cos(z), std::sin(z), 0}, {-std::sin(z), std::cos(z), 0}, {0, 0, 1}};
    return aboutY * aboutX * aboutZ;
}

Vec3 Rotation::Angles(float nearY) const
{
    Vec3 angles{0, nearY, 0};
    // Turning y by 180 can be made up for by x and z, so the nearer of both is taken: near 170, a
    // measured −20 gives remainder(−190, 180) = −10, hence 160.
    if (std::hypot(forward.x, forward.z) > kLeastSlant)
        angles.y += std::remainder(DegreesOf(forward.x, forward.z) - nearY, 180.f);
    // The turn about z leaves forward in place, so only x remains in it.
    const Vec3 ahead = OfAngles(angles).Inverse() * forward;
    angles.x = DegreesOf(-ahead.y, ahead.z);
    const Vec3 side = OfAngles(angles).Inverse() * right;
    angles.z = DegreesOf(side.y, side.x);
    return angles;
}

} // namespace engine
