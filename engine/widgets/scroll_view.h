#pragma once

#include "engine/input/touch_handler.h"

namespace engine {

/// Lets a finger move its content inside the content's parent, the viewport. It moves early in the frame, so whatever
/// a step or a tween writes into the content's position wins, and ends the glide. SetEnabled(false) holds it still.
class ScrollView final : public TouchHandler
{
public:
    /// The normalised position, in every frame in which the content has moved, whoever moved it.
    Event<Vec2> onChanged;
    Event<> onDragBegan, onDragEnded;

    /// Unless given, the first child of the first child, as in "Viewport/Content".
    Ref<Object> content;
    bool horizontal = false, vertical = false;
    /// Whether the content glides on after a flick.
    bool glides = true;
    /// How far a finger can pull the content past its ends, from where it springs back. 0 makes the ends hard,
    /// for whoever moves it.
    float overshoot = 400;
    FIELDS_AFTER(TouchHandler, content, horizontal, vertical, glides, overshoot)

    /// 0 shows the left or the lower end, 1 the right or the upper one; beyond them while it overshoots.
    Vec2 NormalisedPosition() const;
    void SetNormalisedX(float x) { SetNormalised(0, x); }
    void SetNormalisedY(float y) { SetNormalised(1, y); }
    /// How far the content has to move to show this part of it in the middle, or as near to that as its ends allow.
    Vec2 WayTo(const Object& part) const;

    bool WantsPresses() const override { return false; }
    bool WantsDrags() const override { return bool(content); }
    /// Across the way in which it scrolls, a tap may slip twice as far.
    Vec2 WayOfDrag(Vec2 way) const override { return way * Vec2{horizontal ? 1 : .5f, vertical ? 1 : .5f}; }
    void Enter(std::string_view value) override;

private:
    friend struct ShownScrollViews;
    struct Range;

    void OnBuilt() override;
    void OnShown() override;
    void OnHidden() override;
    void OnGrabbed() override { mVelocity = {}; }
    void OnDragBegan(const Pointer& pointer) override;
    void OnDragged(const Pointer& pointer) override;
    void OnDragEnded() override;

    void Glide();
    void NoticeOtherMoves();
    void MoveTo(Vec2 position);
    void SetNormalised(int axis, float share);
    bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
    Range RangeOf(int axis) const;

    Vec2 mPosition; ///< Where the content stood when onChanged was last sent.
    Vec2 mVelocity, mFinger;
    bool mIsDragged = false, mWasJustReleased = false;
};

} // namespace engine
