#pragma once

#include "games/frame/map/base_map_scene.h"

namespace Zelto::Draw {

/// The scene "DrawMap". Before it shows anything it loads the album's templates from the common book.
class MapScene final : public BaseMapScene
{
public:
    MapScene();

private:
    void OnCreated() override;
    Progress ProgressIn(int chapter) override;
    bool IsCompleted(int chapter, int level) override;
    void LoadBundlesStart() override;
    void ChooseLevel(int chapter, int level, const std::string& scene) override;
    void CleanAll() override;

    void LoadBundlesFinish() { Start(LoadTemplatesAndEnter()); }
    Routine LoadTemplatesAndEnter();
    Routine LoadTemplate(std::string name, Ref<Template>* into);
    bool BuildAlbum();
    void OpenAlbum();
};

} // namespace Zelto::Draw
