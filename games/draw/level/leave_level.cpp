/*
 * Leaves a level by way of the "SceneTransfer" scene, which is loaded after the target, the kind
 * of transfer and the present scene have been noted in GameTmpDataManager.
 */
#include "games/draw/level/leave_level.h"

#include "engine/scene/scene.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw {
namespace {

void TransferFromLevel(const std::string& scene)
{
    GameTmpDataManager& way = GameTmpDataManager::instance;
    way.mTransferSceneName = scene;
    way.mCurTransferType = "LoadSceneWithLeave";
    way.mPreSceneName = Scene::Name();
    GameSceneManager::LoadSceneAsync("SceneTransfer");
}

} // namespace

void LeaveLevel()
{
    // Set for the way to the map; RestartLevel does not touch it.
    GameDataManager::GetInstance().isGameingReturn = true;
    TransferFromLevel("DrawMap");
}

void RestartLevel()
{
    TransferFromLevel(Scene::Name());
}

} // namespace Zelto::Draw
