#pragma once

#include "games/draw/data/game_data_manager.h"
#include "games/frame/drawing/base_draw_game_view.h"
#include "games/frame/drawing/cast.h"

namespace Zelto::Draw {

/// The view of a level of the first pack. Stories derive from StoryView.
class DrawGameView : public BaseDrawGameView
{
protected:
    using BaseDrawGameView::BaseDrawGameView;

private:
    bool HasBundles() const override { return !GameDataManager::GetInstance().CurrentStory().castStandsInScene; }
};

} // namespace Zelto::Draw
