/*
 * Fills the profile page from the held account and wires its buttons. Logging out and deleting the
 * account share one path: the click is tracked, the parent check comes up, then an alert puts the
 * question, and its confirm button runs the action. The two differ only in their PartingQuestion
 * and in the function that is handed along. Editing leaves for the login scene, with its wishes
 * left in GameTmpDataManager.
 */
#include "shell/account/account_profile_page.h"

#include "engine/ui/text.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/saves/player_save_data_manager.h"
#include "shell/account/deletion.h"
#include "shell/kit/alert_dialog.h"
#include "shell/kit/click_action.h"
#include "shell/parents/parent_verify_dialog.h"

namespace Zelto {
namespace {

/// What a parent is asked before the account is given up.
struct PartingQuestion
{
    const char *title, *content, *confirmText;
    // The first is sent on the click itself, before the parent check; one of the other two follows
    // with the answer to the alert.
    const char *event, *confirmEvent, *cancelEvent;
};

constexpr PartingQuestion kLogOutQuestion{
    .title = "确定要退出登录吗？",
    .content = "退出则无法同步游戏数据",
    .confirmText = "退出",
    .event = "profile_click_exit_account",
    .confirmEvent = "profile_click_exit_account_confirm",
    .cancelEvent = "profile_click_exit_account_cancel",
};
constexpr PartingQuestion kDeleteQuestion{
    .title = "确定要注销账号吗？",
    .content = "注销将清空所有游戏数据",
    .confirmText = "注销",
    .event = "profile_click_unregister_account",
    .confirmEvent = "profile_click_unregister_account_confirm",
    .cancelEvent = "profile_click_unregister_account_cancel",
};
constexpr char kNotSet[] = "未设置";

std::string FormatSex(const Account& account)
{
    return account.IsBoy() ? Account::SEX_MALE : account.IsGirl() ? Account::SEX_FEMALE : kNotSet;
}

void OpenProfileEditor()
{
    GameTmpDataManager& holder = GameTmpDataManager::instance;
    holder.mIsOpenSexAndAgePage = true;
    holder.mIsOpenUserInfo = true;
    holder.mPreSceneName = "03.Home";
    GameSceneManager::LoadSceneAsync("02.Login");
}

void LogOut()
{
    // Goes first, while the account is still held; the next line takes it away.
    PlayerSaveDataManager::GetInstance().SendBeforeLeaving();
    PlayerAccountManager::GetInstance().SetAccount(std::nullopt);
    GameSceneManager::LoadLogin(true);
}

void Ask(const Ref<Object>& page, const PartingQuestion& question, const Action& confirmed)
{
    // Both lambdas hold copies, since the alert is answered after Ask has returned and its
    // reference parameters may be gone by then.
    const auto confirm = [event = question.confirmEvent, confirmed] {
        EventTracker::SendEvent(event);
        confirmed();
    };
    const auto cancel = [event = question.cancelEvent] { EventTracker::SendEvent(event); };
    AlertDialog::Builder(page)
        .SetTitle(question.title)
        .SetContent(question.content)
        .SetNegativeButton(question.confirmText, Unowned(confirm), true)
        .SetPositiveButton("取消", Unowned(cancel), true)
        .Show();
}

void AskBehindTheGate(const Ref<Object>& page, const PartingQuestion& question, const Action& confirmed)
{
    EventTracker::SendEvent(question.event);
    // Captured by value for the same reason: the check ends long after the click. The copied
    // question holds only pointers to literals.
    ParentVerifyDialog::Show(page, Unowned([=] { Ask(page, question, confirmed); }));
}

} // namespace

COMPONENT(AccountProfilePage);

void AccountProfilePage::OnCreated()
{
    const Account* held = PlayerAccountManager::GetInstance().GetAccount();
    // An empty Account stands in when none is held, so the lines below need no null check.
    const Account account = held ? *held : Account();

    Get<Text>("Board/Phone")->text = "<color=#999999>账号：</color>" + account.phone;
    Get<Text>("Board/Sex")->text = "<color=#999999>性别：</color>" + FormatSex(account);
    // An age range of "3-4" is shown as "3-4岁", while the text for a missing one gets no unit.
    Get<Text>("Board/Age")->text =
        "<color=#999999>年龄：</color>" + (account.ageRange.empty() ? kNotSet : account.ageRange + "岁");
    // Turns on one portrait and leaves the others as they are, so the template must have all three
    // hidden.
    Get("Portrait/" + std::string(account.IsBoy() ? "Boy" : account.IsGirl() ? "Girl" : "Cat"))->SetActive(true);

    Get<Button>("NaviClose")->onClick.Add(ClickAction::Close(object()));
    ClickAction::Bind(Get<Button>("EditBtn"), OpenProfileEditor);
    ClickAction::Bind(Get<Button>("ExitAccount"),
                      {this, [this] { AskBehindTheGate(object(), kLogOutQuestion, LogOut); }});
    // This button deletes the account, whatever its name suggests; ExitAccount above is the one
    // that logs out.
    ClickAction::Bind(Get<Button>("LogoutBtn"),
                      {this, [this] { AskBehindTheGate(object(), kDeleteQuestion, Deletion::Begin); }});
}

} // namespace Zelto
