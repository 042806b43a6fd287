/*
 * Gives the shared level controller this pack's RENKDataManager, through which it reaches the
 * pack's books and save.
 */
#include "games/drawrenk/level/draw_game_ctrl.h"

#include "games/drawrenk/data/renk_data_manager.h"

namespace Zelto::DrawRENK {

COMPONENT(DrawGameCtrl);
COMPONENT(VideoView);

Draw::DrawingPack& DrawGameCtrl::Pack() const
{
    return RENKDataManager::GetInstance();
}

} // namespace Zelto::DrawRENK
