/*
 * Hands the shared level controller the first pack's GameDataManager as its drawing pack.
 */
#include "games/draw/level/draw_game_ctrl.h"

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw {

COMPONENT(DrawGameCtrl);
COMPONENT(VideoView);

DrawingPack& DrawGameCtrl::Pack() const
{
    return GameDataManager::GetInstance();
}

} // namespace Zelto::Draw
