#pragma once

#include "engine/scene/component.h"

namespace engine {

/// The finger that works a widget. Points are in the world.
struct Pointer
{
    Vec2 position, pressedAt;

    Vec2 PositionIn(const Object& object) const { return object.ToWorld().Inverse() * position; }
};

/// A component that a finger can work. A touch ends at the topmost thing that takes it; from there its press and its
/// drag each go upwards to the nearest object with an enabled handler that wants them.
class TouchHandler : public Component
{
public:
    /// While this is off the handler still keeps presses from its ancestors, but does nothing with them.
    bool clickable = true;
    /// Makes the object take touches in at least this size around its middle, however small its picture is.
    Vec2 tapArea;
    FIELDS(clickable, tapArea)

    virtual bool WantsPresses() const { return true; }
    virtual bool WantsDrags() const { return false; }
    /// What a finger's way from where it came down counts for a drag, which begins beyond the reach of a tap.
    virtual Vec2 WayOfDrag(Vec2 way) const { return way; }

    /// Gives the widget the value that a finger would have worked it to, or fails with words that say why it can't.
    virtual void Enter(std::string_view value);

protected:
    friend class Gesture;

    /// For Enter: fails unless the value is a number from `least` to `most`.
    float EnteredNumber(std::string_view value, float least, float most) const;

    virtual void OnPressed(const Pointer&) {}
    /// The finger has lifted, or has turned to dragging something else. Comes before the click.
    virtual void OnReleased() {}
    /// The finger has lifted over the object on which it came down.
    virtual void OnClicked() {}

    /// A finger has come down whose drag, if it becomes one, will go to this handler.
    virtual void OnGrabbed() {}
    virtual void OnDragBegan(const Pointer&) {}
    /// In every frame of the drag, also while the finger rests.
    virtual void OnDragged(const Pointer&) {}
    virtual void OnDragEnded() {}
};

} // namespace engine
