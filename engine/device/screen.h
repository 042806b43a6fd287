#pragma once

#include "engine/base/math.h"

namespace engine {

/// The root canvas is this many canvas units high on every screen, and ten world units.
constexpr float kCanvasHeight = 2668;
constexpr float kCanvasUnitsPerWorldUnit = kCanvasHeight / 10;

struct ScreenSize
{
    int width = 750, height = 1334; ///< In pixels.
    float dpi = 200;
};

const ScreenSize& Screen();
/// Takes effect at once, also for the sizes of all stretched rectangles.
void SetScreen(const ScreenSize& size);

Vec2 CanvasSize();

/// Screen points are pixels from the lower left corner; the world's origin is the middle of the screen.
Vec2 ScreenToWorld(Vec2 pixel);
Vec2 WorldToScreen(Vec2 point);

} // namespace engine
