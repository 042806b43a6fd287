/*
 * Converts between screen pixels, canvas units and world units, from the size, notch and camera
 * position set here. No result is cached, so a conversion follows the latest values. Both
 * directions measure from the middle of the part below the notch, which keeps them inverse to each
 * other.
 */
#include "engine/device/screen.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kNotchShare = 8; ///< No notch is higher than this part of the screen.

ScreenSize sScreen;
int sNotch = 0;
Vec2 sCameraPosition, sViewportOffset;

int NotchPixels()
{
    // At a height of 1334 a notch of 200 counts as 166.
    return sScreen.width < sScreen.height ? std::min(sNotch, sScreen.height / kNotchShare) : 0;
}

/// The part of the screen on which the canvas lies, from the lower left corner.
Vec2 PixelsBelowNotch()
{
    return {float(sScreen.width), float(sScreen.height - NotchPixels())};
}

float CanvasUnitsPerPixel()
{
    const Vec2 pixels = PixelsBelowNotch();
    // The larger ratio wins, so both least sizes fit. Without a notch, 750 x 1334 gives max(2,
    // 1.6) = 2 and a canvas of 1500 x 2668; 500 x 1334 gives 2.4 and 1200 x 3201.6.
    return std::max(kCanvasHeight / std::max(pixels.y, 1.f), kLeastCanvasWidth / std::max(pixels.x, 1.f));
}

} // namespace

const ScreenSize& Screen()
{
    return sScreen;
}

void SetScreen(const ScreenSize& size)
{
    sScreen = size;
}

void SetNotch(int pixels)
{
    sNotch = std::max(pixels, 0);
}

float NotchOverCanvas()
{
    return float(NotchPixels()) * CanvasUnitsPerPixel();
}

Vec2 CanvasSize()
{
    return PixelsBelowNotch() * CanvasUnitsPerPixel();
}

Vec2 ScreenCameraPosition()
{
    return sCameraPosition;
}

void SetScreenCameraPosition(Vec2 position)
{
    sCameraPosition = position;
}

Vec2 ViewportOffset()
{
    return sViewportOffset;
}

void SetViewportOffset(Vec2 offset)
{
    sViewportOffset = offset;
}

Vec2 ScreenToWorld(Vec2 pixel)
{
    return (pixel - PixelsBelowNotch() / 2) * CanvasUnitsPerPixel() / kCanvasUnitsPerWorldUnit + sCameraPosition;
}

Vec2 WorldToScreen(Vec2 point)
{
    return (point - sCameraPosition) * kCanvasUnitsPerWorldUnit / CanvasUnitsPerPixel() + PixelsBelowNotch() / 2;
}

} // namespace engine
