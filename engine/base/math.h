/*
 * Small value types for points, colours, rectangles and transforms of a plane, passed by value and
 * nearly all usable in constant expressions. Vec2 carries the rest: a Rect is two of them and an
 * Affine three. Affine keeps its two axes apart from its origin, so that directions can go through
 * without being shifted; composition and inverse both build on that.
 */
#pragma once

#include <cmath>

namespace engine {

constexpr float kRadiansPerDegree = 3.14159265358979f / 180;

struct Vec2
{
    float x = 0, y = 0;

    // Axis 0 is x and every other number is y; nothing checks the range.
    constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : y; }

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    // Component by component, not a dot product.
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
    friend constexpr Vec2 operator/(Vec2 a, float f) { return {a.x / f, a.y / f}; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    bool operator==(const Vec2&) const = default;
};

struct Vec3
{
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit, so a Vec2 can stand wherever a Vec3 is taken, with z at 0. Length works for
    // both that way.
    constexpr Vec3(Vec2 xy, float z = 0) : x(xy.x), y(xy.y), z(z) {}
    constexpr Vec2 xy() const { return {x, y}; }
    constexpr float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }

    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    bool operator==(const Vec3&) const = default;
};

/// Red, green, blue and alpha from 0 to 1, not premultiplied. Values beyond are legal and clamped when drawn.
struct Color
{
    float r = 1, g = 1, b = 1, a = 1;

    /// From 0xRRGGBB.
    static constexpr Color Hex(unsigned rgb, float alpha = 1)
    {
        // The shift binds before the mask: 0xFF8000 gives 255, 128 and 0, which become 1, about
        // 0.5 and 0. Bits above the lowest 24 are dropped.
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Alpha takes part like the other channels, here and in both products, and no result is
    // clamped.
    friend constexpr Color operator+(Color p, Color q) { return {p.r + q.r, p.g + q.g, p.b + q.b, p.a + q.a}; }
    friend constexpr Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
    friend constexpr Color operator*(Color p, float f) { return {p.r * f, p.g * f, p.b * f, p.a * f}; }
    bool operator==(const Color&) const = default;
};

/// A rectangle along the axes, y upwards. Its size may be negative.
struct Rect
{
    Vec2 min, max;

    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) / 2; }
    constexpr bool Contains(Vec2 p) const
    {
        // A product is not negative when p lies between both edges, whichever comes first: for
        // edges 4 and 1, x = 2 gives (2 − 4) * (1 − 2) = 2. Edges count as inside. The last two
        // tests keep a rectangle without width or height empty, since a point on it would pass
        // with 0.
        return (p.x - min.x) * (max.x - p.x) >= 0 && (p.y - min.y) * (max.y - p.y) >= 0 && min.x != max.x &&
               min.y != max.y;
    }
};

/// Takes points of one plane into another: p becomes origin + right * p.x + up * p.y.
struct Affine
{
    Vec2 right{1, 0}, up{0, 1}, origin;

    constexpr Vec2 Direction(Vec2 v) const { return right * v.x + up * v.y; }
    // Negative when the plane is mirrored, 0 when it is squashed onto a line or a point.
    constexpr float Determinant() const { return right.x * up.y - right.y * up.x; }
    constexpr Vec2 operator*(Vec2 point) const { return origin + Direction(point); }
    constexpr Affine operator*(const Affine& inner) const
    {
        // The inner one applies first. Its axes are directions and must not pick up this origin;
        // its origin is a point and must.
        return {Direction(inner.right), Direction(inner.up), *this * inner.origin};
    }

    /// A plane that was squashed flat has no way back; all its points then go to the origin.
    constexpr Affine Inverse() const
    {
        const float determinant = Determinant();
        if (determinant == 0)
            return {{}, {}, {}};
        // The axes come first, because the new origin is the old one taken back through them.
        // Scale 2 with origin (6, 0) gives axes of 0.5 and origin (−3, 0), so (6, 0) returns to 0.
        Affine inverse{Vec2{up.y, -right.y} / determinant, Vec2{-up.x, right.x} / determinant, {}};
        inverse.origin = -inverse.Direction(origin);
        return inverse;
    }
};

/// Exactly a at 0 and exactly b at 1; not clamped.
template <class T>
constexpr T Lerp(T a, T b, float t)
{
    // The form a + (b − a) * t could miss b at 1 through rounding.
    return a * (1 - t) + b * t;
}

constexpr float Clamp01(float value)
{
    // NaN fails both comparisons and comes back unchanged.
    return value < 0 ? 0 : value > 1 ? 1 : value;
}

inline float Length(Vec3 v)
{
    return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z);
}

} // namespace engine
