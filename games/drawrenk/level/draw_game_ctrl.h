#pragma once

#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/overlays/teaching_overlay.h"

namespace Zelto::DrawRENK {

/// The root of every level of the cartoon pack: `use=DrawRENK/Level/Level`.
class DrawGameCtrl final : public Draw::BaseDrawGameCtrl
{
public:
    Draw::DrawingPack& Pack() const override;
};

class VideoView final : public Draw::TeachingOverlay
{
};

} // namespace Zelto::DrawRENK
