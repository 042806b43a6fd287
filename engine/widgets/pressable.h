#pragma once

#include "engine/input/touch_handler.h"

namespace engine {

/// A widget that gives way under the finger and springs back. Only the drawing moves, so tweens of its scale and
/// position go on undisturbed.
class Pressable : public TouchHandler
{
public:
    /// How far the upper edge sinks, in canvas units. What is nearly as high as the screen, a backdrop, never does.
    float pressDepth = 16;
    /// What sinks, if that is not the own object: the picture that an invisible button lies over.
    Ref<Object> face;
    /// Whether the picture on its own object turns pale while it is not clickable.
    bool pales = false;
    FIELDS_AFTER(TouchHandler, pressDepth, face, pales)

protected:
    void OnFrame() override;
    void OnHidden() override;
    void OnPressed(const Pointer&) override;
    void OnReleased() override { mIsHeld = false; }

private:
    enum class Motion
    {
        None,
        Sinking,
        Rising
    };

    void Move();
    void Sink(float share);

    Motion mMotion = Motion::None;
    float mMotionSeconds = 0;
    bool mIsHeld = false, mIsPale = false;
};

} // namespace engine
