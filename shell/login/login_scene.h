#pragma once

#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/toggle.h"
#include "foundation/behaviour/behaviour.h"

#include <map>
#include <set>

namespace Zelto {

struct Account;
struct Response;

/// Signs a parent in by number and code, asks for the child's profile, or lets the family play as guests.
/// Every way out leads through "SceneLoading".
class LoginScene final : public Behaviour
{
public:
    // Named like the objects that they stand for: the pages, and the children of the panel "Loading".
    enum class LoginSubPageType
    {
        None,
        PhonePage,
        AdvicePage,
        VerifyCodePage,
        SexPage,
        AgePage
    };
    enum class LoadingStateType
    {
        Loading,
        Advice,
        Failed
    };

    Ref<InputField> phoneInput, codeInput;
    Ref<Toggle> agreeToggle;
    Ref<Button> btnConfirmLogin, btnResend, btnLogin, btnConfirmSex, btnConfirmAge, btnReload, btnCancelLoad;
    Ref<Text> txtVerifyCodeDesc;
    Ref<ToggleGroup> sexToggleGroup, ageToggleGroup;
    FIELDS(phoneInput, codeInput, agreeToggle, btnConfirmLogin, btnResend, btnLogin, btnConfirmSex, btnConfirmAge,
           btnReload, btnCancelLoad, txtVerifyCodeDesc, sexToggleGroup, ageToggleGroup)

    // A button of the layout may ask for these two: [Button sends=AutoLogin].
    void ShowLoginPage() { SwitchPage(LoginSubPageType::PhonePage, true); }
    /// Checks the held session without leaving the scene.
    void AutoLogin();

private:
    // login_scene.cpp: the pages and the ways out.
    void OnCreated() override;
    void OnStarted() override;
    bool Perform(std::string_view operation) override;
    void SwitchPage(LoginSubPageType newSubPage, bool isMoveLeft);
    void OnCancelLoginConfirmClick();
    void OnCreateAccountClick();
    void OnCancelCreateAccountClick();
    static void SyncPlayerGameData();
    static void GotoHome();
    void ShowAutoLoginFailurePage();
    void ShowLoading(LoadingStateType loadingType, Action loadFailCallback, Action cancelCallback);

    // login_scene_code.cpp: number, code and login.
    void BindCodePages();
    void CheckBtnConfirmLoginValiable();
    void OnPhoneValueChange(const std::string& number);
    void OnVerifyCodeValueChange(const std::string& code);
    void OnBtnConfirmLoginClick();
    void ConfirmSendVerifyCodeRequest();
    void OnResendClick();
    void RequestVerifyCode(Action success, Callback<const std::string&> fail);
    void OpenCodePage(const std::string& number);
    void SetVerifyCodeInfo();
    void OnVerifyCodeReturnClick();
    float SecondsLeft(const std::string& phone) const;
    bool MayResend() const;
    void CountDown(float seconds);
    void OnFrame() override;
    void OnPauseChanged(bool isPaused);
    void OnLoginClick();
    void OnLoginReply(const Response& response);
    void OnLoginFailed(const std::string& message, const char* notice);
    void FreeConfirmButton();
    void FreeLoginButton();

    /// An answer counts only while the parent still stands where it was asked for.
    struct Place
    {
        LoginSubPageType page;
        std::string number;
        bool operator==(const Place&) const = default;
    };
    Place CurrentPlace() const;

    // login_scene_profile.cpp: the child's sex and age.
    void BindProfilePages();
    void EditProfile(const Account& account);
    // The toggles show their check marks themselves.
    void OnSexToggleChange(bool) { btnConfirmSex->clickable = true; }
    void OnAgeToggleChange(bool) { btnConfirmAge->clickable = true; }
    void OnSexConfirmClick();
    void OnAgeConfirmClick();
    void OnSkipProfileClick();

    // login_scene_area.cpp: the picker of area codes.
    void SetUpAreacodePicker();
    void OnClickAreacode();
    void OnClickCloseAreacode();
    void OnClickAreacodeData(int index);

    LoginSubPageType currentSubPage = LoginSubPageType::None;
    std::string currentPhoneStr;             ///< Whose code the code page asks for, as it was typed.
    std::map<std::string, float> codeTimers; ///< For each number, the seconds until it may get a new code.
    std::set<std::string> askedNumbers;      ///< Whose request for a code is under way.
    std::optional<std::int64_t> lastPauseTime;
    int sessionChecks = 0; ///< How many were begun or given up; only the last one's answer counts.

    int areacodeNumber = 0; ///< An index into kAreaCodes.
    Ref<Text> areacodeTxt;
    Ref<Object> areacodePage, areacodeUITrans;
};

} // namespace Zelto
