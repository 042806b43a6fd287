/*
 * Covers the change to the scene that the navigation holder names. It loads that scene held back,
 * plays an opening and then a loop while it waits, and lets the scene in after a closing
 * animation, or at once for the transfer type without one. For a scene marked waitsForGame the
 * cover outlives the load, until OnClose destroys it.
 */
#include "shell/loading/scene_transfer_util.h"

#include "engine/assets/unused_assets.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "foundation/resources/resource_manager.h"
#include "shell/kit/fit/fits_screen.h"

namespace Zelto {
namespace {

constexpr double kPollSeconds = 1;

Event<SceneTransferUtil&>& CoverCreated()
{
    // Created on first use, so that it exists even when another file registers during static
    // initialisation.
    static Event<SceneTransferUtil&> sEvent;
    return sEvent;
}

} // namespace

COMPONENT(SceneTransferUtil);

bool SceneTransferUtil::RegisterOnCreated(Callback<SceneTransferUtil&> listen)
{
    CoverCreated().Add(std::move(listen));
    // The result lets a caller register from the initialiser of a file-level variable.
    return true;
}

void SceneTransferUtil::OnCreated()
{
    skele = Get<Puppet>("Skele");
    nextSceneName = GameTmpDataManager::instance.mTransferSceneName;

    isDelay = Scene::HasMark(nextSceneName, "waitsForGame");
    if (isDelay)
        Scene::KeepAcrossLoads(object());

    CoverCreated().Send(*this);
}

void SceneTransferUtil::OnStarted()
{
    ResourceManager::CheckCache();
    FreeUnusedAssets();
    showAnimation = GameTmpDataManager::instance.mCurTransferType != "LoadSceneNoLeave";
    Start(LoadScene());
}

Routine SceneTransferUtil::LoadScene()
{
    Log::I("----nextSceneName:{}", nextSceneName);
    async = Scene::HeldLoad(nextSceneName);
    // Asks once a second. The opening starts on the first round only, and not at all if the scene
    // is ready at once.
    while (!async.IsReady()) {
        if (!std::exchange(isStartSkele, true))
            PlayOpening();
        co_await Seconds(kPollSeconds);
    }
    if (showAnimation)
        PlayClosing();
    else
        async.Allow();
}

void SceneTransferUtil::PlayOpening()
{
    skele->Play("zc1").OnComplete({this, [this] {
                                       Log::I("SceneTransferUtil showAnimation zc1");
                                       skele->Loop("zc2");
                                   }});
}

void SceneTransferUtil::PlayClosing()
{
    Log::I("SceneTransferUtil showAnimation");
    const TrackEntry closing = skele->Play(IsLying() ? "zc4" : "zc3");
    closing.OnComplete({this, [this] {
                            Log::I("SceneTransferUtil showAnimation complish");
                            async.Allow();
                        }});
}

void SceneTransferUtil::OnClose()
{
    // Lowering the flag here makes a second call do nothing, as does a call on a cover that waits
    // for no game.
    if (!std::exchange(isDelay, false))
        return;
    Log::I("OnClose");
    object().Destroy();
}

} // namespace Zelto
