/*
 * Opens scenes by name or by game type. Where a scene needs instructions, they are written to
 * GameTmpDataManager or MemoryCache before the load is asked for, and they stay there afterwards.
 * The transfer and loading calls open an intermediate scene and leave the real destination or the
 * kind of work in the holder.
 */
#include "foundation/navigation/game_scene_manager.h"

#include "engine/scene/scene.h"
#include "foundation/app/memory_cache.h"
#include "foundation/log/log.h"

namespace Zelto {
namespace {

struct GameScene
{
    std::string_view type, scene;
};

// Read both ways: LoadScene looks up the type to get its scene, and ReloadGameScene looks for the
// present scene. A new game needs its line here for either to accept it.
constexpr GameScene sGameScenes[] = {
    {"findSystem_TOLV", "GameFind"},
    {"findPair", "GamePair"},
    {"connectTheDots", "GameLine"},
    {"colorTheShape", "GameColor"},
    {"drawAndPaint", "GamePaint"},
    {"pointAndRead", "GameMuseumPreface"},
    {"findSystem_Nature", "NatureGameFind"},
    {"findPair_Nature", "NatureGamePair"},
    {"connectTheDots_Nature", "NatureGameLine"},
    {"colorTheShape_Nature", "NatureGameColor"},
    {"drawAndPaint_Nature", "NatureGamePaint"},
};

} // namespace

void GameSceneManager::LoadLogin(bool loadFromHome)
{
    MemoryCache::IsLoginFromHomeScene = loadFromHome;
    Scene::Load("02.Login");
}

void GameSceneManager::LoadHome()
{
    Scene::Load("03.Home");
}

void GameSceneManager::LoadSceneAsync(std::string_view scene)
{
    Scene::Load(scene);
}

void GameSceneManager::TransferTo(std::string_view scene)
{
    // Only the destination is written here, so mCurTransferType and mPreSceneName keep what an
    // earlier call left in them.
    GameTmpDataManager::instance.mTransferSceneName = scene;
    LoadSceneAsync("SceneTransfer");
}

void GameSceneManager::TransferTo(std::string_view scene, std::string_view transferType)
{
    GameTmpDataManager::instance.mCurTransferType = transferType;
    GameTmpDataManager::instance.mPreSceneName = Scene::Name();
    TransferTo(scene);
}

void GameSceneManager::GoThroughLoading(std::string_view loadType)
{
    GameTmpDataManager::instance.mCurLoadType = loadType;
    LoadSceneAsync("SceneLoading");
}

void GameSceneManager::EnterPlanet()
{
    // The way back is fixed to the home scene, whichever scene this is called from.
    GameTmpDataManager::instance.mPreSceneName = "03.Home";
    GoThroughLoading("EnterPlanet");
}

void GameSceneManager::LoadScene(std::string_view type)
{
    // "findPair" opens "GamePair"; an unknown type is logged and the present scene stays.
    const auto found = std::ranges::find(sGameScenes, type, &GameScene::type);
    if (found == std::end(sGameScenes))
        return Log::E("Failed to load game scene by type: {}", type);
    Scene::Load(found->scene);
}

void GameSceneManager::ReloadGameScene()
{
    // A scene that is not in the table, such as "03.Home", is logged and not loaded again.
    if (std::ranges::find(sGameScenes, Scene::Name(), &GameScene::scene) == std::end(sGameScenes))
        return Log::E("Failed to reload game scene: {}", Scene::Name());
    Scene::Load(Scene::Name());
}

} // namespace Zelto
