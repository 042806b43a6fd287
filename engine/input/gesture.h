#pragma once

#include "engine/input/input.h"
#include "engine/input/touch_handler.h"

namespace engine {

/// Tells the handlers under one touch what it does: press, then either click or drag.
class Gesture
{
public:
    explicit Gesture(const Touch& began);

    /// Once in every later frame of the touch.
    void Follow(const Touch& touch);
    /// Ends the press or the drag, without a click.
    void LetGo();

private:
    using Handlers = std::vector<Ref<TouchHandler>>;

    bool IsDrag() const;
    void BeginDrag();
    void Release();

    Vec2 mPressedPixel; ///< The camera may move under the finger.
    Pointer mPointer;
    Ref<Object> mTouched;
    Vec2 mPressedSpot; ///< On it.
    Handlers mPressed, mDraggable;
    bool mIsDragging = false;
};

} // namespace engine
