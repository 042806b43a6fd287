/*
 * Works out rectangles and transforms on demand from the anchors, pivot, offsets, scale and angles
 * that are stored. World values climb through mParentPlacement until there is no parent or a root
 * canvas is met, which takes its size and position from the screen. Setters for derived values
 * solve the same formulas backwards and store the result. Only the turned axes are cached, and
 * SetAngles marks them stale.
 */
#include "engine/scene/placement.h"

#include "engine/device/screen.h"

namespace engine {
namespace {

float Within360(float degrees)
{
    const float rest = std::fmod(degrees, 360.f);
    // fmod keeps the sign, so -90 becomes 270. The second fmod is for tiny negative angles, where
    // adding 360 rounds to 360 itself and must read as 0.
    return rest < 0 ? std::fmod(rest + 360, 360.f) : rest;
}

/// Cosine and sine. Exact at the quarter turns, where a picture must vanish or be mirrored and not nearly so.
Vec2 DirectionAt(float degrees)
{
    constexpr Vec2 kQuarters[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    // The limit keeps the cast to int in range. For -90 quarters is -1, and -1 & 3 is 3, the entry
    // {0, -1}.
    if (std::abs(degrees) < 1e6f)
        if (const int quarters = int(degrees / 90); float(quarters * 90) == degrees)
            return kQuarters[quarters & 3];
    return {std::cos(degrees * kRadiansPerDegree), std::sin(degrees * kRadiansPerDegree)};
}

} // namespace

Vec2 Placement::SizeIn(const Rect& parent) const
{
    // With anchors 0 and 1 in a parent 100 wide, a relative size of -20 gives 80.
    return mIsRootCanvas ? CanvasSize() : parent.Size() * (mAnchorMax - mAnchorMin) + mRelativeSize;
}

Vec2 Placement::AnchorPointIn(const Rect& parent) const
{
    return parent.min + parent.Size() * (mAnchorMin + (mAnchorMax - mAnchorMin) * mPivot);
}

Vec2 Placement::Size() const
{
    // Equal anchors multiply the parent's size by zero, so the climb for its rectangle can be
    // spared.
    return SizeIn(mAnchorMin == mAnchorMax ? Rect{} : ParentRect());
}

void Placement::SetSize(Vec2 size)
{
    mRelativeSize = size - ParentRect().Size() * (mAnchorMax - mAnchorMin);
}

void Placement::SetOffsets(Vec2 min, Vec2 max)
{
    mRelativeSize = max - min;
    // Offsets 10 and 50 with pivot .5 give size 40 and position 30.
    mAnchoredPosition = min + mRelativeSize * mPivot;
}

Vec3 Placement::LocalPosition() const
{
    return {AnchorPointIn(ParentRect()) + mAnchoredPosition, mDepth};
}

void Placement::SetLocalPosition(Vec3 position)
{
    mAnchoredPosition = position.xy() - AnchorPointIn(ParentRect());
    mDepth = position.z;
}

Vec3 Placement::Angles() const
{
    return {Within360(mAngles.x), Within360(mAngles.y), Within360(mAngles.z)};
}

Affine Placement::ToParent(const Rect& parent) const
{
    if (mIsRootCanvas)
        return {{1 / kCanvasUnitsPerWorldUnit, 0}, {0, 1 / kCanvasUnitsPerWorldUnit}, ScreenCameraPosition()};

    if (mTurnIsStale) {
        // Turned about z, then x, then y, and seen straight from the front.
        const Vec2 z = DirectionAt(mAngles.z);
        Affine turn{z, {-z.y, z.x}};
        if (mAngles.x != 0 || mAngles.y != 0) {
            const Vec2 x = DirectionAt(mAngles.x), y = DirectionAt(mAngles.y);
            // The flat part of the turns about x and y. With y at 180 its right axis is {-1, 0},
            // which mirrors the picture.
            turn = Affine{{y.x, 0}, {y.y * x.y, x.x}} * turn;
        }
        // Cached without the scale, so SetScale need not mark it stale.
        mTurnedRight = turn.right, mTurnedUp = turn.up, mTurnIsStale = false;
    }
    return {mTurnedRight * mScale.x, mTurnedUp * mScale.y, AnchorPointIn(parent) + mAnchoredPosition};
}

Affine Placement::ParentToWorld() const
{
    return mParentPlacement ? mParentPlacement->ToWorld() : Affine{};
}

Affine Placement::ToWorld() const
{
    return mIsRootCanvas ? ToParent({}) : ParentToWorld() * ToParent(ParentRect());
}

// Depth is carried along but never scaled or turned: nothing is drawn by it.
Vec3 Placement::WorldPosition() const
{
    return {ToWorld().origin, mDepth / kCanvasUnitsPerWorldUnit};
}

void Placement::SetWorldPosition(Vec3 position)
{
    // A parent squeezed to nothing has no inverse; the position then stays as it was.
    if (const Affine parent = ParentToWorld(); parent.Determinant() != 0)
        SetLocalPosition({parent.Inverse() * position.xy(), position.z * kCanvasUnitsPerWorldUnit});
}

void Placement::MoveAlongOwnAxes(Vec2 distance)
{
    // Taking the length out of the axes makes the distance count in world units whatever the
    // scale. An axis of length zero stays zero instead of being divided by zero.
    const auto unit = [](Vec2 axis) { return axis == Vec2{} ? axis : axis / Length(axis); };
    const Affine toWorld = ToWorld();
    mAnchoredPosition +=
        ParentToWorld().Inverse().Direction(unit(toWorld.right) * distance.x + unit(toWorld.up) * distance.y);
}

// Expects the new parent to be set already. Does nothing if either plane has collapsed.
void Placement::KeepWorldPlacement(const Affine& oldParentToWorld, Vec3 oldWorldPosition)
{
    const Affine parent = ParentToWorld();
    if (parent.Determinant() == 0 || oldParentToWorld.Determinant() == 0)
        return;
    SetWorldPosition(oldWorldPosition);

    // Takes points of the old parent's plane into the new one's. If it neither turns nor mirrors,
    // the scale absorbs it and the angles stay: from a parent scaled by 2 to one scaled by 1,
    // scale 1 becomes 2.
    const Affine change = parent.Inverse() * oldParentToWorld;
    if (change.right.y == 0 && change.up.x == 0 && change.right.x > 0 && change.up.y > 0) {
        mScale = {mScale.x * change.right.x, mScale.y * change.up.y, mScale.z};
        return;
    }
    const Affine local = change * ToParent({});
    const bool isMirrored = local.Determinant() < 0;
    // A mirrored picture is stored as y at 180, which negates the x of the right axis, so that is
    // undone before the angle is taken. Right {-1, 0} and up {0, 1} give a turn of 0, not 180.
    const float turn = std::atan2(local.right.y, isMirrored ? -local.right.x : local.right.x) / kRadiansPerDegree;
    mScale = {Length(local.right), Length(local.up), mScale.z};
    SetAngles({0, isMirrored ? 180.f : 0.f, turn});
}

} // namespace engine
