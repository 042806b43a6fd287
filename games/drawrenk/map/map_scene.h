#pragma once

#include "games/frame/drawing/map/base_map_scene.h"

namespace Zelto::DrawRENK {

/// The scene "DrawRENKMap". Its music begins with the title page, which shows unless the child comes back to the
/// levels.
class MapScene final : public Draw::BaseMapScene
{
public:
    MapScene();

private:
    void OnCreated() override;
    Routine TitleEnd() override { return Enter(true); }
    void OnLevelSettled() override { Get("Level/clickAni2")->SetActive(false); }
    void OnLevelChosen() override;
};

} // namespace Zelto::DrawRENK
