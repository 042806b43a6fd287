#include "games/frame/drawing/level_view.h"

#include "games/frame/drawing/base_draw_game_ctrl.h"

namespace Zelto::Draw {

void LevelView::AttachGameScene(Ref<BaseDrawGameCtrl> scene, Action doneCallback)
{
    mPayload = scene->GetPagePayload();
    ctrl = std::move(scene);
    mDoneCallback = std::move(doneCallback);
}

} // namespace Zelto::Draw
