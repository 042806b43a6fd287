#pragma once

#include "engine/scene/object.h"
#include "foundation/prelude.h"

/// Pans and zooms by moving and scaling a layer that is stretched over the screen. All series share these.
namespace Zelto::Draw::CameraSwitchUtil {

/// The standard close-up, twice as large.
void CameraSwitch(Object& layer);
void ResetCameraSwitch(Object& layer);

/// At once, the four are the layer's offsets. With `isDelay` it glides to the anchored position (left, bottom).
void CameraSwitch(Object& layer, float left, float bottom, float right, float top, float scale, bool isDelay,
                  float delay);
void CameraSwitch(Object& layer, float x, float y, float scale, bool isDelay, float delay);

/// For every frame: goes the share `coe` of the remaining way, however long the frame is; all of it if `delay` ≤ 0.
void UpdateRectCameraSwitch(Object& layer, float left, float bottom, float right, float top, float scale, float delay,
                            float coe);

} // namespace Zelto::Draw::CameraSwitchUtil
