#include "engine/input/gesture.h"

#include "engine/device/screen.h"
#include "engine/input/hit_test.h"

namespace engine {
namespace {

/// A small child's finger rolls while it presses. Up to this many canvas units that is still a tap.
constexpr float kDragThreshold = 36;

/// Asks each handler only when its turn comes: an earlier one may have hidden or destroyed it.
template <class Step>
void TellWorking(const std::vector<Ref<TouchHandler>>& handlers, Step step)
{
    for (const Ref<TouchHandler>& handler : handlers)
        if (handler && handler->IsActive() && handler->IsEnabled() && handler->clickable)
            Guarded([&] { step(*handler); });
}

/// For the ends of presses and drags, which also a handler that was switched off meanwhile has to hear of.
template <class Step>
void TellLiving(const std::vector<Ref<TouchHandler>>& handlers, Step step)
{
    for (const Ref<TouchHandler>& handler : handlers)
        if (handler)
            Guarded([&] { step(*handler); });
}

} // namespace

Gesture::Gesture(const Touch& began) : mTouchId(began.id), mPressedPixel(began.position)
{
    mPointer.position = mPointer.pressedAt = ScreenToWorld(began.position);
    const Ref<Object> touched = ObjectTouchedAt(mPointer.position);
    mPressed = HandlersFor(touched, Wish::Presses);
    mDraggable = HandlersFor(touched, Wish::Drags);
    for (Handlers* handlers : {&mPressed, &mDraggable})
        std::erase_if(*handlers, [](const Ref<TouchHandler>& handler) { return !handler->clickable; });

    TellWorking(mDraggable, [](TouchHandler& handler) { handler.OnGrabbed(); });
    TellWorking(mPressed, [&](TouchHandler& handler) { handler.OnPressed(mPointer); });
}

void Gesture::Follow(const Touch& touch)
{
    mPointer = {ScreenToWorld(touch.position), ScreenToWorld(mPressedPixel)};
    const float travelled = Length(mPointer.position - mPointer.pressedAt) * kCanvasUnitsPerWorldUnit;
    if (!mIsDragging && !mDraggable.empty() && travelled > kDragThreshold)
        BeginDrag();
    if (mIsDragging)
        TellWorking(mDraggable, [&](TouchHandler& handler) { handler.OnDragged(mPointer); });

    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled)
        return;
    if (mIsDragging)
        return TellLiving(mDraggable, [](TouchHandler& handler) { handler.OnDragEnded(); });

    Handlers clicked = HandlersFor(ObjectTouchedAt(mPointer.position), Wish::Presses);
    std::erase_if(clicked, [&](const Ref<TouchHandler>& handler) { return !std::ranges::count(mPressed, handler); });
    Release();
    if (touch.phase == TouchPhase::Ended)
        TellWorking(clicked, [](TouchHandler& handler) { handler.OnClicked(); });
}

void Gesture::BeginDrag()
{
    mIsDragging = true;
    Release();
    TellWorking(mDraggable, [&](TouchHandler& handler) { handler.OnDragBegan(mPointer); });
}

void Gesture::Release()
{
    TellLiving(std::exchange(mPressed, {}), [](TouchHandler& handler) { handler.OnReleased(); });
}

} // namespace engine
