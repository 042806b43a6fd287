/*
 * Moves and scales a layer so that it looks as if a camera panned and zoomed. Framing by four
 * edges goes through FrameLayer, while framing by a point sets or tweens the anchored position
 * instead. Nothing is kept here between calls, so the stepwise form starts from the layer's own
 * present values.
 */
#include "games/kit/camera/camera_switch_util.h"

#include "engine/device/screen.h"
#include "engine/motion/tween.h"

namespace Zelto::Draw::CameraSwitchUtil {
namespace {

// Divided by the screen's width and height in pixels.
constexpr int kCloseUpLeft = -640000, kCloseUpTop = -435200;
constexpr float kCloseUpScale = 2;

void FrameLayer(Object& layer, Vec2 offsetMin, Vec2 offsetMax, float scale)
{
    layer.SetOffsets(offsetMin, offsetMax);
    layer.SetScale({scale, scale, 1});
}

} // namespace

void CameraSwitch(Object& layer)
{
    // On a screen of 1280 by 800 this makes the left offset -500 and the top one -544.
    FrameLayer(layer, {float(kCloseUpLeft / Screen().width), 0}, {0, float(kCloseUpTop / Screen().height)},
               kCloseUpScale);
}

void ResetCameraSwitch(Object& layer)
{
    FrameLayer(layer, {}, {}, 1);
}

void CameraSwitch(Object& layer, float left, float bottom, float right, float top, float scale, bool isDelay,
                  float delay)
{
    if (isDelay)
        CameraSwitch(layer, left, bottom, scale, true, delay);
    else
        FrameLayer(layer, {left, bottom}, {right, top}, scale);
}

void CameraSwitch(Object& layer, float x, float y, float scale, bool isDelay, float delay)
{
    if (isDelay) {
        TweenAnchoredPosition(layer, {x, y}, delay);
        TweenScale(layer, scale, delay);
    } else {
        layer.SetAnchoredPosition({x, y});
        layer.SetScale({scale, scale, 1});
    }
}

void UpdateRectCameraSwitch(Object& layer, float left, float bottom, float right, float top, float scale, float delay,
                            float coe)
{
    // With a coe of 0.1, an offset on its way from 0 to 100 gets to 10, 19, then 27.1. The clamp
    // keeps it from passing its goal.
    const float share = delay <= 0 ? 1 : Clamp01(coe);
    FrameLayer(layer, Lerp(layer.OffsetMin(), {left, bottom}, share), Lerp(layer.OffsetMax(), {right, top}, share),
               Lerp(layer.Scale().x, scale, share));
}

} // namespace Zelto::Draw::CameraSwitchUtil
