#include "engine/input/gesture.h"

#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/time/clock.h"

namespace engine {
namespace {

/// What lies still for longer presses nothing: it is the thumb of a hand that holds the tablet.
constexpr double kLongestPress = 2;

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

Gesture::Gesture(const Touch& began) : mPressedPixel(began.position)
{
    mPointer.position = mPointer.pressedAt = ScreenToWorld(began.position);
    mTouched = ObjectTouchedAt(mPointer.position);
    if (mTouched)
        mPressedSpot = mTouched->ToWorld().Inverse() * mPointer.position;
    mPressed = HandlersFor(mTouched, Wish::Presses);
    mDraggable = HandlersFor(mTouched, Wish::Drags);
    for (Handlers* handlers : {&mPressed, &mDraggable})
        std::erase_if(*handlers, [](const Ref<TouchHandler>& handler) { return !handler->clickable; });

    TellWorking(mDraggable, [](TouchHandler& handler) { handler.OnGrabbed(); });
    TellWorking(mPressed, [&](TouchHandler& handler) { handler.OnPressed(mPointer); });
}

void Gesture::Follow(const Touch& touch)
{
    mPointer = {ScreenToWorld(touch.position), ScreenToWorld(mPressedPixel)};
    if (Clock::RealTime() + Clock::kSlack >= touch.restsSince + kLongestPress)
        Release();
    if (!mIsDragging && IsDrag())
        BeginDrag();
    if (mIsDragging)
        TellWorking(mDraggable, [&](TouchHandler& handler) { handler.OnDragged(mPointer); });

    if (touch.phase == TouchPhase::Cancelled || (touch.phase == TouchPhase::Ended && mIsDragging))
        return LetGo();
    if (touch.phase != TouchPhase::Ended)
        return;

    // A tap means the spot that it pressed, also if that has slid on under the finger, or the finger over its edge.
    const Vec2 meant = touch.isTap && mTouched ? mTouched->ToWorld() * mPressedSpot : mPointer.position;
    Handlers clicked = HandlersFor(ObjectTouchedAt(meant), Wish::Presses);
    std::erase_if(clicked, [&](const Ref<TouchHandler>& handler) { return !std::ranges::count(mPressed, handler); });
    Release();
    TellWorking(clicked, [](TouchHandler& handler) { handler.OnClicked(); });
}

void Gesture::LetGo()
{
    if (mIsDragging)
        TellLiving(mDraggable, [](TouchHandler& handler) { handler.OnDragEnded(); });
    else
        Release();
}

bool Gesture::IsDrag() const
{
    const Vec2 way = (mPointer.position - mPointer.pressedAt) * kCanvasUnitsPerWorldUnit;
    return std::ranges::any_of(mDraggable, [way](const Ref<TouchHandler>& handler) {
        return handler && Length(handler->WayOfDrag(way)) > Input::TapReach();
    });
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
