#pragma once

#include "games/draw/view/level_cast.h"
#include "games/frame/drawing/base_draw_game_view.h"

namespace Zelto::Draw {

/// The view of a level of the first pack. Stories derive from StoryView.
class DrawGameView : public BaseDrawGameView
{
private:
    bool HasBundles() const override { return !CastStandsInScene(); }
};

} // namespace Zelto::Draw
