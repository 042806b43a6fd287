#pragma once

#include "engine/base/math.h"

namespace engine {

/// A turn in space, as the directions into which it takes the three axes. z points into the screen.
struct Rotation
{
    Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};

    /// Degrees about z, then x, then y, as an object's angles are meant.
    static Rotation OfAngles(Vec3 degrees);
    /// Several sets of angles give the same turn; this is the one whose y is nearest to that.
    Vec3 Angles(float nearY) const;

    Vec3 operator*(Vec3 v) const { return right * v.x + up * v.y + forward * v.z; }
    Rotation operator*(const Rotation& inner) const
    {
        return {*this * inner.right, *this * inner.up, *this * inner.forward};
    }
    Rotation Inverse() const
    {
        return {{right.x, up.x, forward.x}, {right.y, up.y, forward.y}, {right.z, up.z, forward.z}};
    }
};

} // namespace engine
