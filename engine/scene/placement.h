#pragma once

#include "engine/base/math.h"

namespace engine {

class Object;

/// The rectangle of an object, and where it stands in its parent's. Canvas units and y upwards, except where a name
/// says World. Only anchors, pivot, anchored position and relative size are stored, so all views of them agree at once.
class Placement
{
public:
    /// Fractions of the parent's rectangle. Equal anchors give a fixed size, different ones stretch with the parent.
    Vec2 AnchorMin() const { return mAnchorMin; }
    Vec2 AnchorMax() const { return mAnchorMax; }
    void SetAnchors(Vec2 min, Vec2 max) { mAnchorMin = min, mAnchorMax = max; }

    /// The object's origin, as a fraction of its own rectangle.
    Vec2 Pivot() const { return mPivot; }
    void SetPivot(Vec2 pivot) { mPivot = pivot; }

    /// From the anchors to the pivot.
    Vec2 AnchoredPosition() const { return mAnchoredPosition; }
    void SetAnchoredPosition(Vec2 position) { mAnchoredPosition = position; }

    /// From the parent's pivot to the own.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);

    Vec2 Size() const;
    void SetSize(Vec2 size);

    /// The size less the room between the anchors.
    Vec2 RelativeSize() const { return mRelativeSize; }
    void SetRelativeSize(Vec2 size) { mRelativeSize = size; }

    /// From the lower left anchor to the lower left corner, and the same for the upper right.
    Vec2 OffsetMin() const { return mAnchoredPosition - mRelativeSize * mPivot; }
    Vec2 OffsetMax() const { return OffsetMin() + mRelativeSize; }
    void SetOffsetMin(Vec2 offset) { SetOffsets(offset, OffsetMax()); }
    void SetOffsetMax(Vec2 offset) { SetOffsets(OffsetMin(), offset); }
    void SetOffsets(Vec2 min, Vec2 max);

    Vec3 Scale() const { return mScale; }
    void SetScale(Vec3 scale) { mScale = scale; }
    void SetScale(float scale) { mScale = {scale, scale, scale}; }

    /// Degrees, read as 0 to below 360. z turns anticlockwise; x and y narrow the picture, and mirror it at 180.
    Vec3 Angles() const;
    void SetAngles(Vec3 degrees) { mAngles = degrees, mTurnIsStale = true; }

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    /// Moves by a distance in world units, along the object's own axes.
    void MoveAlongOwnAxes(Vec2 distance);

    /// The rectangle around the own origin.
    Rect LocalRect() const { return RectOfSize(Size()); }
    /// Takes the object's local points into the world; its Inverse() takes them back.
    Affine ToWorld() const;

    // For a walk down the tree, which knows the parent's rectangle already.
    Rect LocalRectIn(const Rect& parent) const { return RectOfSize(SizeIn(parent)); }
    Affine ToParent(const Rect& parent) const;

    /// Presses the object down onto its lower edge by a share of its height. Only drawing sees it.
    void SetDrawnSquash(float share) { mDrawnSquash = share; }
    Affine DrawnToParent(const Rect& parent) const
    {
        return mDrawnSquash == 0 ? ToParent(parent) : ToParent(parent) * Squash(LocalRectIn(parent));
    }

protected:
    /// Changes the placement so that it looks the same after the parent's plane has changed.
    void KeepWorldPlacement(const Affine& oldParentToWorld, Vec3 oldWorldPosition);
    Affine ParentToWorld() const;

    Placement* mParentPlacement = nullptr;
    bool mIsRootCanvas = false; ///< Then the screen decides all of the placement.

private:
    Rect ParentRect() const { return mParentPlacement ? mParentPlacement->LocalRect() : Rect{}; }
    Rect RectOfSize(Vec2 size) const { return {-size * mPivot, size - size * mPivot}; }
    Vec2 SizeIn(const Rect& parent) const;
    Vec2 AnchorPointIn(const Rect& parent) const;
    Affine Squash(const Rect& own) const { return {{1, 0}, {0, 1 - mDrawnSquash}, {0, own.min.y * mDrawnSquash}}; }

    mutable bool mTurnIsStale = false;
    mutable Vec2 mTurnedRight{1, 0}, mTurnedUp{0, 1};
    Vec2 mAnchorMin{.5f, .5f}, mAnchorMax{.5f, .5f}, mPivot{.5f, .5f};
    Vec2 mAnchoredPosition, mRelativeSize;
    float mDepth = 0, mDrawnSquash = 0;
    Vec3 mScale{1, 1, 1}, mAngles;
};

} // namespace engine
