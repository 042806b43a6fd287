#pragma once

#include "games/frame/drawing/worn_drawing.h"

namespace Zelto::Draw {

/// For a drawing that hangs on a string: the middle of its body, and not that of its picture, comes to the joint of the
/// figure's part "drawing".
void HangByBody(const Ref<Puppet>& figure, const WornDrawing& drawing);

} // namespace Zelto::Draw
