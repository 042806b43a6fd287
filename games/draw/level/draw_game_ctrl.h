#pragma once

#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/overlays/teaching_overlay.h"

namespace Zelto::Draw {

/// The root of every level of the first pack: `use=Draw/Level/Level`.
class DrawGameCtrl final : public BaseDrawGameCtrl
{
public:
    DrawingPack& Pack() const override;
};

class VideoView final : public TeachingOverlay
{
};

} // namespace Zelto::Draw
