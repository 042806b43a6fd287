/*
 * Turns a resting thumb into pointer events with a touch id of its own; mPixel, empty while the
 * thumb is up, decides whether Lay presses or moves and whether TakeAway has anything to release.
 */
#include "desktop/host/thumb.h"

#include "engine/input/input.h"

namespace desk {
namespace {

constexpr int kTouchId = 1; // The finger that taps is 0.

} // namespace

void Thumb::Lay(engine::Vec2 pixel)
{
    if (std::exchange(mPixel, pixel))
        engine::Input::MovePointer(pixel, kTouchId);
    else
        engine::Input::PressPointer(pixel, kTouchId);
}

void Thumb::TakeAway()
{
    if (const std::optional<engine::Vec2> pixel = std::exchange(mPixel, std::nullopt))
        engine::Input::ReleasePointer(*pixel, kTouchId);
}

Thumb& TheThumb()
{
    static Thumb thumb;
    return thumb;
}

} // namespace desk
