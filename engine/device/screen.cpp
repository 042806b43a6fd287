#include "engine/device/screen.h"

#include <algorithm>

namespace engine {
namespace {

ScreenSize sScreen;
Vec2 sCameraPosition, sViewportOffset;

Vec2 ScreenMiddle()
{
    return Vec2{float(sScreen.width), float(sScreen.height)} / 2;
}

float CanvasUnitsPerPixel()
{
    return std::max(kCanvasHeight / float(std::max(sScreen.height, 1)),
                    kLeastCanvasWidth / float(std::max(sScreen.width, 1)));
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

Vec2 CanvasSize()
{
    return Vec2{float(sScreen.width), float(sScreen.height)} * CanvasUnitsPerPixel();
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
    return (pixel - ScreenMiddle()) * CanvasUnitsPerPixel() / kCanvasUnitsPerWorldUnit + sCameraPosition;
}

Vec2 WorldToScreen(Vec2 point)
{
    return (point - sCameraPosition) * kCanvasUnitsPerWorldUnit / CanvasUnitsPerPixel() + ScreenMiddle();
}

} // namespace engine
