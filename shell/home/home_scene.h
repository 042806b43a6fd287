#pragma once

#include "foundation/behaviour/behaviour.h"
#include "foundation/net/replies.h"
#include "foundation/saves/global_game_save.h"
#include "shell/home/planet_carousel.h"
#include "shell/kit/slide_component.h"
#include "shell/start/app_permission_requester.h"

namespace engine {
class Puppet;
}

namespace Zelto {

/// The scene "03.Home", where the app rests between games. It shows the upgrade dialog, or the intro of the first run,
/// or the planets.
class HomeScene final : public Behaviour
{
public:
    /// What a game lets go of whenever the child comes home. It registers at file level, as a series does.
    static bool RegisterOnCreated(Action letGo);

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void ShowAccountButtons();
    void ShowUpgradeDialog(const UpgradeInfo& info);
    void ReopenPages();

    void StartScene();
    void Speak(size_t index, Action doneCallback);
    void OnIntroDone();

    std::vector<Ref<SlideButton>> MenuButtons() const;
    void HideMenu(bool immediately);
    void ShowMenu();

    void OnButton2Click(); ///< The settings.
    void OnButton3Click(); ///< The debug page.
    void OnClickLogin();
    void OnClickAccount();
    void ShowSettings();
    void ShowAccountPage();
    void OnBackKey();

    // From a tap to the loading scene: home_scene_entry.cpp.
    void OnPlanetTapped(Ref<Planet> planet);
    void OnClickStart();
    void Enter(const Planet& planet);
    void OnPlanetClick(int seriesId);
    void ConfirmBook();
    void InstallDeviceIfNecessary(int seriesId);
    void SyncResourceIfNecessary(); ///< The series travels in the navigation holder.

    template <class T>
    Ref<T> Page() const
    {
        return mPageGroup->FindInTree<T>(Hidden::Include);
    }

    Ref<Object> mPageGroup, mNewBgTrans;
    Ref<Object> mSettingBtn, mDebugBtn, mLoginBtn, mUserBtn, mGirlsImgObj;
    Ref<SlideButton> mNaviSettings, mNaviProfile, mNaviLogin, mNaviDebug;
    Ref<Puppet> mSpaceSkele;
    Ref<PlanetCarousel> mCarousel;
    Ref<AppPermissionRequester> mPermissionRequester;
    std::shared_ptr<GlobalGameSave> mGameSave;
    std::int64_t mLastEscapeKeyPressedTime = 0;
};

} // namespace Zelto
