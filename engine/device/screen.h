#pragma once

#include "engine/base/math.h"

namespace engine {

/// The root canvas is this many canvas units high, and ten world units. Only on a screen so slender that less than its
/// least width would show is it higher.
constexpr float kCanvasHeight = 2668;
constexpr float kLeastCanvasWidth = 1200;
constexpr float kCanvasUnitsPerWorldUnit = kCanvasHeight / 10;

struct ScreenSize
{
    int width = 750, height = 1334; ///< In pixels.
    float dpi = 200;
};

const ScreenSize& Screen();
/// Takes effect at once, also for the sizes of all stretched rectangles.
void SetScreen(const ScreenSize& size);

/// So many pixels at the upper edge of an upright screen are covered by a notch. The canvas begins below them, and
/// scenery as high as the canvas reaches over them.
void SetNotch(int pixels);
/// In canvas units; 0 on a lying screen, whose notch is at a side.
float NotchOverCanvas();

Vec2 CanvasSize();

// Each scene begins with these two at 0,0.

/// The point of the world in the middle of the canvas. The root canvases hang on it: moving it changes the world
/// positions of all that is shown, at once, and nothing in the picture.
Vec2 ScreenCameraPosition();
void SetScreenCameraPosition(Vec2 position);

/// Shifts the whole picture, in fractions of the screen, as a shake does. Touches are not shifted.
Vec2 ViewportOffset();
void SetViewportOffset(Vec2 offset);

/// Screen points are pixels from the lower left corner.
Vec2 ScreenToWorld(Vec2 pixel);
Vec2 WorldToScreen(Vec2 point);

} // namespace engine
