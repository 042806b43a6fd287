#pragma once

#include "games/frame/drawing/map/base_map_scene.h"

namespace Zelto::Draw {

/// The scene "DrawMap", which also holds the album.
class MapScene final : public BaseMapScene
{
public:
    MapScene();

private:
    void OnCreated() override;
    Routine TitleEnd() override;

    bool BuildAlbum();
    void OpenAlbum();

    Ref<Object> mCollectBtn, mCollectTrans;
};

} // namespace Zelto::Draw
