/*
 * Runs the login scene: picks the first page, slides between pages and leaves through the loading
 * scene. On start a wish to edit the profile comes first, then a request for the phone page, then
 * an automatic login for a known account; without any of these the login page opens. To leave, it
 * writes the goal, and where needed the way back, into the shared navigation holder. AutoLogin can
 * also run within this scene, with the "Loading" panel for its failures.
 */
#include "shell/login/login_scene.h"

#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/memory_cache.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"

namespace Zelto {
namespace {

// Indexed by LoginSubPageType, so the order must follow that enum. SwitchPage also looks up the
// page objects by these names.
constexpr std::array kPageNames = {"None", "PhonePage", "AdvicePage", "VerifyCodePage", "SexPage", "AgePage"};
// Indexed by LoadingStateType in the same way, and compared with the names of the panel's
// children.
constexpr std::array kLoadingStateNames = {"Loading", "Advice", "Failed"};

constexpr float kPageSlideSeconds = 0.5f;
constexpr int kPageSlideMargin = 750; // Beyond the screen's width in pixels.

void LeaveForHome(const char* loadType)
{
    // Written before the call, because the loading scene copies its goal from the holder when it
    // is created.
    GameTmpDataManager::instance.mTransferSceneName = "03.Home";
    GameSceneManager::GoThroughLoading(loadType);
}

/// "Back" on the loading scene's failure page then leads here.
void LeaveWithWayBack(const char* loadType)
{
    GameTmpDataManager::instance.mPreSceneName = "02.Login";
    LeaveForHome(loadType);
}

} // namespace

COMPONENT(LoginScene);

void LoginScene::OnCreated()
{
    SetUpAreacodePicker();
    BindCodePages();
    ClickAction::Bind(Get<Button>("PhonePage/Skip"), {this, &LoginScene::OnCancelLoginConfirmClick});
    ClickAction::Bind(Get<Button>("AdvicePage/CreateAccount"), {this, &LoginScene::OnCreateAccountClick});
    ClickAction::Bind(Get<Button>("AdvicePage/Skip"), {this, &LoginScene::OnCancelCreateAccountClick});
    Device::PauseChanged().Add({this, &LoginScene::OnPauseChanged});
}

void LoginScene::OnStarted()
{
    BindProfilePages();

    GameTmpDataManager& holder = GameTmpDataManager::instance;
    // The exchange empties the notice, so it shows once and not on the next visit.
    if (!holder.mLoginNotice.empty())
        Toast::Show(object(), std::exchange(holder.mLoginNotice, {}));

    const Account* account = PlayerAccountManager::GetInstance().GetAccount();
    // Nobody takes the wish for the phone page back, so the wish to edit has to weigh more.
    const bool isEditing = account && holder.mIsOpenSexAndAgePage;
    // The loading scene asks for this page after an automatic login has failed. An account that is
    // still known would otherwise send the player straight back there.
    if (holder.mLoginSubSceneName == "PhonePage" && !isEditing)
        return ShowLoginPage();

    EventTracker::SendEvent("login_enter");
    if (isEditing) {
        // Taken back at once, or the next visit would open the profile again.
        holder.mIsOpenSexAndAgePage = false;
        EditProfile(*account);
    } else if (account) {
        LeaveWithWayBack("AutoLogin");
    } else {
        ShowLoginPage();
    }
}

bool LoginScene::Perform(std::string_view operation)
{
    if (operation == "ShowLoginPage")
        ShowLoginPage();
    else if (operation == "AutoLogin")
        AutoLogin();
    else
        return false;
    return true;
}

void LoginScene::SwitchPage(LoginSubPageType newSubPage, bool isMoveLeft)
{
    // The page would otherwise be both the new and the old one, and end up hidden.
    if (newSubPage == currentSubPage)
        return;

    // The new page starts beyond the edge it comes from: with a width of 1000 at 1750 when pages
    // move left, and at -1750 when they move right.
    const float entryX = float(Screen().width + kPageSlideMargin) * (isMoveLeft ? 1 : -1);
    const Ref<Object> page = Get(kPageNames[size_t(newSubPage)]);
    page->SetLocalPosition({entryX, 0, 0});
    page->SetActive(true);
    if (currentSubPage != LoginSubPageType::None) {
        const Ref<Object> oldPage = Get(kPageNames[size_t(currentSubPage)]);
        TweenLocalX(oldPage, -entryX, kPageSlideSeconds);
        oldPage->SetActive(false);
    }
    TweenLocalX(page, 0, kPageSlideSeconds);
    // Input rests as long as the slide, so that a second tap doesn't switch pages halfway.
    Input::Rest(kPageSlideSeconds);
    currentSubPage = newSubPage;
}

void LoginScene::OnCancelLoginConfirmClick()
{
    EventTracker::SendEvent("login_click_skip");
    // Who came from home returns there; anyone else first sees the advice page.
    if (MemoryCache::IsLoginFromHomeScene)
        GotoHome();
    else
        SwitchPage(LoginSubPageType::AdvicePage, true);
}

void LoginScene::OnCreateAccountClick()
{
    EventTracker::SendEvent("login_click_create_account");
    SwitchPage(LoginSubPageType::PhonePage, false);
}

void LoginScene::OnCancelCreateAccountClick()
{
    EventTracker::SendEvent("login_click_create_account_skip");
    LeaveWithWayBack("LoadingSence");
}

void LoginScene::SyncPlayerGameData()
{
    LeaveWithWayBack("SyncPlayerGameData");
}

void LoginScene::GotoHome()
{
    LeaveForHome("LoadingSence");
}

void LoginScene::AutoLogin()
{
    // Each check takes a number, and its callbacks do nothing once the counter has moved on: if
    // check 1 is still open when the counter reaches 2, its late answer is dropped.
    const int check = ++sessionChecks;
    const auto onAnswer = [this, check](Account* account) {
        if (check != sessionChecks)
            return;
        if (account) {
            EventTracker::SendEvent("login_auto_success");
            return SyncPlayerGameData();
        }
        EventTracker::SendEvent("login_auto_expired");
        // The panel may still be up from a failed attempt, as its reload button starts this check.
        Get("Loading")->SetActive(false);
        ShowLoginPage();
        Toast::Show(object(), "登录已过期，请重新登录！");
    };
    const auto onFailure = [this, check](int, const std::string& message) {
        if (check != sessionChecks)
            return;
        EventTracker::SendEventWithMessage("login_auto_fail", message);
        ShowAutoLoginFailurePage();
    };
    PlayerAccountManager::GetInstance().AutoLogin({this, onAnswer}, {this, onFailure});
}

void LoginScene::ShowAutoLoginFailurePage()
{
    const auto giveUp = [this] {
        // Makes any answer still on its way count for nothing. Dropping the account then keeps the
        // next start from trying the same login again.
        ++sessionChecks;
        PlayerAccountManager::GetInstance().SetAccount(std::nullopt);
        Get("Loading")->SetActive(false);
        ShowLoginPage();
    };
    ShowLoading(LoadingStateType::Failed, {this, &LoginScene::AutoLogin}, {this, giveUp});
}

void LoginScene::ShowLoading(LoadingStateType loadingType, Action loadFailCallback, Action cancelCallback)
{
    const Ref<Object> panel = Get("Loading");
    panel->SetActive(true);
    for (int place = 1; place < panel->ChildCount(); ++place) // The first child is the backdrop.
        panel->Child(place)->SetActive(panel->Child(place)->name == kLoadingStateNames[size_t(loadingType)]);
    if (loadingType != LoadingStateType::Failed)
        return;

    panel->Get<Puppet>("Failed/Cat")->Loop("yihuo");
    // The panel is reused, so old listeners have to go first: after a second failure one tap would
    // otherwise start two checks.
    btnReload->onClick.Clear();
    btnReload->onClick.Add(std::move(loadFailCallback));
    btnCancelLoad->SetActive(true);
    btnCancelLoad->onClick.Clear();
    btnCancelLoad->onClick.Add(std::move(cancelCallback));
}

} // namespace Zelto
