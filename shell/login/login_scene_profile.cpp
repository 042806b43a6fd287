/*
 * Asks for the child's sex and age and writes them into the held account. Choices are read from
 * the toggles only when a page is confirmed or skipped, and they go straight into the account,
 * which must therefore be set before these pages open. The sex alone is not synced:
 * SyncPlayerProfile runs once the age is confirmed or either page is skipped, followed by the game
 * data.
 */
#include "shell/login/login_scene.h"

#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/audio/audio_manager.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

/// A toggle's name is the value that the account gets, except for this one.
constexpr char kNoChoice[] = "default";
constexpr std::array<std::string_view, 3> kAgeRanges = {"3-4", "4-6", "6+"};

std::string GetFirstSelectedToggleObjName(const Ref<ToggleGroup>& targetGroup)
{
    for (const Ref<Toggle>& toggle : targetGroup->TogglesOn())
        if (toggle->object().name != kNoChoice)
            return toggle->object().name;
    // With only "default" on, the account gets an empty value.
    return "";
}

void BindToggles(const Ref<ToggleGroup>& group, const Callback<bool>& onChange)
{
    // Hidden toggles are included, so a page may be bound before it is shown.
    for (const Ref<Toggle>& toggle : group->object().AllInTree<Toggle>(Hidden::Include))
        toggle->onChanged.Add(onChange);
}

// Returns a reference, so assigning to its fields changes the manager's own account.
Account& HeldAccount()
{
    Account* account = PlayerAccountManager::GetInstance().GetAccount();
    if (!account)
        Fail("The profile pages are open without an account");
    return *account;
}

} // namespace

void LoginScene::BindProfilePages()
{
    BindToggles(sexToggleGroup, {this, &LoginScene::OnSexToggleChange});
    BindToggles(ageToggleGroup, {this, &LoginScene::OnAgeToggleChange});
    ClickAction::Bind(btnConfirmSex, {this, &LoginScene::OnSexConfirmClick});
    ClickAction::Bind(btnConfirmAge, {this, &LoginScene::OnAgeConfirmClick});
    ClickAction::Bind(Get<Button>("SexPage/Skip"), {this, &LoginScene::OnSkipProfileClick});
    ClickAction::Bind(Get<Button>("AgePage/Skip"), {this, &LoginScene::OnSkipProfileClick});
}

void LoginScene::EditProfile(const Account& account)
{
    Get("PhonePage")->SetActive(false);
    SwitchPage(LoginSubPageType::SexPage, true);
    if (account.IsBoy())
        Get<Toggle>("SexPage/boy")->SetOn(true);
    else if (account.IsGirl())
        Get<Toggle>("SexPage/girl")->SetOn(true);
    // Only a known range has a toggle to look up: "4-6" leads to "AgePage/4-6", while an empty or
    // unknown range leaves the toggles as they are.
    if (std::ranges::count(kAgeRanges, account.ageRange))
        Get<Toggle>("AgePage/" + account.ageRange)->SetOn(true); // The group switches "default" off.
}

void LoginScene::OnSexConfirmClick()
{
    EventTracker::SendEvent("register_profile_sex_select");
    HeldAccount().sex = GetFirstSelectedToggleObjName(sexToggleGroup);
    SwitchPage(LoginSubPageType::AgePage, true);
}

void LoginScene::OnAgeConfirmClick()
{
    EventTracker::SendEvent("register_profile_age_select");
    HeldAccount().ageRange = GetFirstSelectedToggleObjName(ageToggleGroup);
    PlayerAccountManager::GetInstance().SyncPlayerProfile();
    SyncPlayerGameData();
}

void LoginScene::OnSkipProfileClick()
{
    // Skipping keeps what is already chosen. A parent who picks "boy" and skips on the first page
    // still saves the sex, and the age becomes whatever its group has on, or empty.
    HeldAccount().sex = GetFirstSelectedToggleObjName(sexToggleGroup);
    HeldAccount().ageRange = GetFirstSelectedToggleObjName(ageToggleGroup);
    PlayerAccountManager::GetInstance().SyncPlayerProfile();
    SyncPlayerGameData();
}

} // namespace Zelto
