#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The behaviour of the scene "SceneLoading": does the work that the navigation holder's mCurLoadType names and then
/// loads the next scene, or shows a failure page with a way to try again and a way back.
class SceneLoadingUtil final : public Component
{
    void OnCreated() override;
    void OnStarted() override;

    void LoadResources();
    void SyncPlayerGameData();
    void OnSyncFailed(int type, const std::string& message);
    void AutoLogin();
    Routine VerificationBook();
    void EnterPlanet(int seriesId);
    void OpenPhonePage(std::string notice);
    void GoOnTo(std::string scene);
    Routine LoadScene();

    void ShowLoadingPage();
    void ShowFailurePage();
    void OnClickReload() { LoadResources(); }
    void OnClickBackHome();

    Ref<Object> mLoadingPage, mLoadingFailedPage, mWayOut;
    TaskHandle mPatience;
    int syncRequestTimes = 0; ///< The reload button does not reset it.
    std::string nextSceneName;
};

} // namespace Zelto
