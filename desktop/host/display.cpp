/*
 * Works out the width and height of the app's screen from how the tablet is held and from a rule:
 * at first the app's allowed orientations decide, later Follow or a lock. Hold and SetDpi set the
 * screen directly, while Turn, Follow and LockAt go through Shape, which swaps the sides if they
 * lie the wrong way and traces the new size.
 */
#include "desktop/host/display.h"

#include <utility>

#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"

namespace desk {

using namespace engine;

void Display::Hold(PixelSize size)
{
    mIsHeldUpright = size.width < size.height;
    SetScreen({size.width, size.height, Screen().dpi});
}

void Display::SetDpi(float dpi)
{
    SetScreen({Screen().width, Screen().height, dpi});
}

void Display::Turn()
{
    // Noted even when the screen may not turn, so that a later Follow brings it to the way the
    // tablet is held by then.
    mIsHeldUpright = !mIsHeldUpright;
    const Orientations& allowed = Device::settings.allowedOrientations;
    const bool isAllowed = mIsHeldUpright ? allowed.portrait || allowed.portraitUpsideDown
                                          : allowed.landscapeLeft || allowed.landscapeRight;
    if (mRule == Rule::Following || (mRule == Rule::AsAppAllows && isAllowed))
        Shape(mIsHeldUpright);
}

void Display::Follow()
{
    mRule = Rule::Following;
    Shape(mIsHeldUpright);
}

void Display::LockAt(double orientation)
{
    if (orientation == -1)
        return Follow();
    if (orientation != 0 && orientation != 1 && orientation != 2 && orientation != 3)
        Fail("{} is no orientation", orientation);
    Lock();
    Shape(orientation == 0 || orientation == 2);
}

void Display::FollowWishToStayAwake()
{
    const bool staysAwake = Device::settings.keepsScreenAwake;
    if (std::exchange(mStaysAwake, staysAwake) != staysAwake)
        Trace("screen", staysAwake ? "stays awake" : "may go dark");
}

void Display::Shape(bool upright) const
{
    const auto [width, height, dpi] = Screen();
    // A square screen has no other way up, and one that already lies right leaves no line in the
    // trace.
    if (width == height || (width < height) == upright)
        return;
    SetScreen({height, width, dpi});
    Trace("screen", fmt::format("{}x{}", height, width));
}

} // namespace desk
