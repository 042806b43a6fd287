/*
 * Runs the home screen from its creation to the moment a planet is chosen. OnCreated settles the
 * save data, tells the registered games to let go, and binds the buttons; OnStarted then shows the
 * upgrade dialog or goes straight to StartScene. StartScene brings in the planets, on a first run
 * only after a rocket flight and three spoken lines. From then on the scene answers buttons and
 * the back key, and updates the carousel on each frame.
 */
#include "shell/home/home_scene.h"

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/particles/particles.h"
#include "engine/puppet/puppet.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/host_values.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/utils/time_utils.h"
#include "shell/account/account_profile_page.h"
#include "shell/debug/debug_page.h"
#include "shell/kit/alert_dialog.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"
#include "shell/settings/settings_controller.h"
#include "shell/settings/stored_device_settings.h"
#include "shell/start/app_version.h"

namespace Zelto {
namespace {

/// The intro's lines.
constexpr const char* mAudios[] = {"Au_UniverseMaster_1 ", "Au_UniverseMaster_2", "Au_UniverseMaster_3"};
constexpr float kFlightSeconds = 3.333f;
constexpr float kPauseAfterLine = 0.5f;
constexpr float kRiseSeconds = 0.8f;
constexpr std::int64_t kQuitWithinMs = 1500;

// A flat button turned 90 degrees about the y axis is seen from its edge, so it vanishes without
// being deactivated.
constexpr Vec3 kEdgeOn{0, 90, 0};
constexpr Vec3 kFacing{1, 1, 1};

// The event lives inside the function so that it is constructed at the first call. File-level
// registrations run in no fixed order across source files, and a plain global might not exist yet
// when they come.
Event<>& HomeCreated()
{
    static Event<> sEvent;
    return sEvent;
}

} // namespace

COMPONENT(HomeScene);

bool HomeScene::RegisterOnCreated(Action letGo)
{
    HomeCreated().Add(std::move(letGo));
    // The value says nothing about success; it lets a file-level variable be initialised with this
    // call.
    return true;
}

void HomeScene::OnCreated()
{
    GamePlayTimeManager::SetGameEnded(); // before news replaces the record in which it is noted
    PlayerSaveDataManager::GetInstance().TakeNews();
    // Read after TakeNews, which may replace the record; an earlier copy could be out of date.
    mGameSave = GlobalGameSave::Read();
    HomeCreated().Send();

    mPageGroup = Get("PageGroup");
    mSpaceSkele = Get<Puppet>("SpaceSkele");
    mNewBgTrans = Get("NewBg");
    mSettingBtn = mNewBgTrans->Get("SettingBtn");
    mDebugBtn = mNewBgTrans->Get("DebugBtn");
    mLoginBtn = mNewBgTrans->Get("LoginBtn");
    mUserBtn = mNewBgTrans->Get("UserBtn");
    mGirlsImgObj = mUserBtn->Get("GrilsImg");
    mCarousel = mNewBgTrans->Get<PlanetCarousel>();
    mPermissionRequester = object().Add<AppPermissionRequester>();

    // Each menu path is looked up as two components of one object: the Button receives the click,
    // and the SlideButton is returned for sliding and turning it.
    const auto bindMenu = [this](std::string_view path, void (HomeScene::*onClick)()) {
        ClickAction::Bind(Get<Button>(path), {this, onClick});
        return Get<SlideButton>(path);
    };
    mNaviSettings = bindMenu("Menu/NaviSettings", &HomeScene::OnButton2Click);
    mNaviDebug = bindMenu("Menu/NaviDebug", &HomeScene::OnButton3Click);
    mNaviLogin = bindMenu("Menu/NaviLogin", &HomeScene::OnClickLogin);
    mNaviProfile = bindMenu("Menu/NaviProfile", &HomeScene::OnClickAccount);

    // These buttons share their handlers with the menu entries above, so a change to a handler
    // affects both.
    ClickAction::Bind(mSettingBtn->Get<Button>(), {this, &HomeScene::OnButton2Click});
    ClickAction::Bind(mDebugBtn->Get<Button>(), {this, &HomeScene::OnButton3Click});
    ClickAction::Bind(mLoginBtn->Get<Button>(), {this, &HomeScene::OnClickLogin});
    ClickAction::Bind(mUserBtn->Get<Button>(), {this, &HomeScene::OnClickAccount});
    ClickAction::Bind(Get<Button>("NewBg/StartGameBtn"), {this, &HomeScene::OnClickStart});
    mCarousel->onPlanetTapped.Add({this, &HomeScene::OnPlanetTapped});

    mNaviDebug->SetActive(HostValues::DEBUG);
    mDebugBtn->SetActive(HostValues::DEBUG);
}

void HomeScene::OnStarted()
{
    EventTracker::SendEvent("home_enter");
    AudioManager::GetInstance()->StopDubAudio(); // Some games are left in the middle of a line.
    AudioManager::GetInstance()->PlayBackgroundMusic("Au_bg_1");
    // Some games leave for the home screen behind the closed curtain.
    SceneTransfer::OpenIfPresent();

    ShowAccountButtons();
    Get("Ship")->SetActive(false);
    Get<Particles>("World/Content/StarVortexBlue")->Stop();
    HideMenu(true);

    const std::optional<UpgradeInfo> upgrade = AppVersion::GetUpgradeInfo();
    // A forced update is asked for on each visit. An optional one is passed over once
    // AppVersion::displayed is set, which ShowUpgradeDialog does. While the dialog is up,
    // StartScene waits for its cancel button.
    if (upgrade && (upgrade->need_force_update || (upgrade->need_update && !AppVersion::displayed)))
        ShowUpgradeDialog(*upgrade);
    else
        StartScene();

    ReopenPages();
    SendStoredCameraConfiguration();
    SendStoredScreenRotation();
}

void HomeScene::OnFrame()
{
    if (Input::WasKeyPressed(Key::Back)) {
        // An open page keeps the back key from counting towards quitting the app.
        if (std::ranges::any_of(mPageGroup->ChildList(), &Object::IsActive))
            return;
        OnBackKey();
    }
    mCarousel->Update();
}

void HomeScene::ShowAccountButtons()
{
    const Account* account = PlayerAccountManager::GetInstance().GetAccount();
    mNaviLogin->object().SetAngles(account ? kEdgeOn : kFacing);
    mNaviProfile->object().SetAngles(account ? kFacing : kEdgeOn);

    mUserBtn->SetActive(account != nullptr);
    mLoginBtn->SetActive(account == nullptr);
    // The picture is only ever hidden here, for a boy, and never switched on, so it has to be
    // active in the scene itself.
    if (account && account->IsBoy()) {
        mGirlsImgObj->SetActive(false);
        mNaviProfile->Get("GrilsImg")->SetActive(false);
    }
}

void HomeScene::ShowUpgradeDialog(const UpgradeInfo& info)
{
    // The url is copied because info refers to a local of OnStarted, which is gone by the time the
    // button is clicked.
    const auto upgrade = [url = info.url] {
        Device::OpenUrl(url);
        EventTracker::SendEvent("app_upgrade_click_ok");
    };
    const auto quit = [] {
        Device::Quit();
        EventTracker::SendEvent("app_upgrade_click_exit");
    };
    const auto goOn = [this] {
        StartScene();
        EventTracker::SendEvent("app_upgrade_click_cancel");
    };

    AlertDialog::Builder dialog(object());
    // Only the cancel button of an optional update calls StartScene, so closing the dialog in
    // another way would leave the scene without its planets.
    dialog.SetTitle("可以更新啦").SetContent(info.update_info).SetCancellable(false);
    dialog.SetPositiveButton("更新", {this, upgrade}, false);
    // A forced update offers no way into the scene: the choices are opening the url and quitting.
    if (info.need_force_update) {
        EventTracker::SendEvent("app_upgrade_force_display");
        dialog.SetNegativeButton("退出", {this, quit});
    } else {
        EventTracker::SendEvent("app_upgrade_display");
        dialog.SetNegativeButton("取消", {this, goOn});
    }
    dialog.Show();
    AppVersion::displayed = true;
}

void HomeScene::ReopenPages()
{
    GameTmpDataManager& holder = GameTmpDataManager::instance;
    // The exchange clears the request as it reads it, so the page reopens once and not on each
    // later visit.
    if (std::exchange(holder.mIsOpenSettings, false))
        ShowSettings();
    // The exchange stands first so that the request is cleared even when nobody is logged in;
    // otherwise it would wait and open the page after some later login.
    if (std::exchange(holder.mIsOpenUserInfo, false) && PlayerAccountManager::IsLogin())
        ShowAccountPage();
}

void HomeScene::StartScene()
{
    // The flag is set at the end of the intro, so a returning player gets the planets at once.
    if (mGameSave->inited)
        return mCarousel->InitNewPlanet();

    mSpaceSkele->SetActive(true);
    PlayMinorEffectAudio("Au#_HL_01");
    mSpaceSkele->Play("fly");
    WaitMoment(kFlightSeconds, [this] {
        mSpaceSkele->Loop("idle");
        Speak(0, {this, &HomeScene::OnIntroDone});
    });
}

void HomeScene::Speak(size_t index, Action doneCallback)
{
    if (index == std::size(mAudios))
        return doneCallback();
    PlayDubAudioFromResource(mAudios[index],
                             [=, this] { WaitMoment(kPauseAfterLine, [=, this] { Speak(index + 1, doneCallback); }); });
}

void HomeScene::OnIntroDone()
{
    // Set here and not when the intro starts, so an intro left halfway doesn't count as seen. The
    // flush follows at once to get the change saved.
    mGameSave->inited = true;
    PlayerSaveDataManager::GetInstance().Flush(true);
    mCarousel->InitNewPlanet();

    // The main view rises behind the leaving rocket.
    mNewBgTrans->SetAnchoredPosition({0, -CanvasSize().y});
    TweenAnchoredY(mNewBgTrans, 0, kRiseSeconds);
    // The rocket is switched off only when its exit animation completes, or it would vanish at
    // once.
    mSpaceSkele->Play("away").OnComplete({this, [this] { mSpaceSkele->SetActive(false); }});
}

std::vector<Ref<SlideButton>> HomeScene::MenuButtons() const
{
    std::vector buttons{mNaviSettings, mNaviProfile, mNaviLogin};
    // Without DEBUG, OnCreated has deactivated this button, so showing and hiding the menu leave
    // it alone.
    if (HostValues::DEBUG)
        buttons.push_back(mNaviDebug);
    return buttons;
}

void HomeScene::HideMenu(bool immediately)
{
    for (const Ref<SlideButton>& button : MenuButtons()) {
        if (immediately)
            button->DismissImmediately();
        else
            button->Dismiss();
    }
}

void HomeScene::ShowMenu()
{
    for (const Ref<SlideButton>& button : MenuButtons())
        button->Show();
}

void HomeScene::OnButton2Click()
{
    EventTracker::SendEvent("home_click_settings");
    ShowSettings();
}

void HomeScene::OnButton3Click()
{
    // The page is inactive until now, so the search has to include hidden objects.
    object().FindInTree<DebugPage>(Hidden::Include)->SetActive(true);
}

void HomeScene::OnClickLogin()
{
    EventTracker::SendEvent("home_click_login");
    GameSceneManager::LoadLogin(true);
}

void HomeScene::OnClickAccount()
{
    EventTracker::SendEvent("home_click_profile");
    ShowAccountPage();
}

void HomeScene::ShowSettings()
{
    SettingsController::Show(object(), mPageGroup);
}

void HomeScene::ShowAccountPage()
{
    Page<AccountProfilePage>()->SetActive(true);
}

void HomeScene::OnBackKey()
{
    const std::int64_t now = TimeUtils::TimeInMillseconds();
    // A press at 10000 ms shows the toast; a second one up to 11499 quits, while one at 11500
    // counts as a first press again.
    if (now - mLastEscapeKeyPressedTime < kQuitWithinMs) {
        EventTracker::SendEvent("app_exit");
        // Has to come before Quit, the last chance to send the save data.
        PlayerSaveDataManager::GetInstance().SendBeforeLeaving();
        Device::Quit();
    } else {
        mLastEscapeKeyPressedTime = now;
        Toast::Show(object(), "再次返回退出游戏", Toast::DURATION_LONG);
    }
}

} // namespace Zelto
