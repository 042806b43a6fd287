/*
 * Takes a parent from a typed number to a held account. Confirming a number asks for a code, or
 * goes straight to the code page while that number's countdown still runs; the code then goes out
 * with currentPhoneStr, and a good reply leads to the profile pages or the game data. Replies can
 * come after the parent has moved on, so requests remember the Place they were made from and
 * compare it later. Timers and running requests are kept by number, so they outlast a change of
 * page.
 */
#include "shell/login/login_scene.h"

#include "engine/device/device.h"
#include "engine/time/clock.h"
#include "foundation/account/account_deletions.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/app_config.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"
#include "shell/login/area_codes.h"

namespace Zelto {
namespace {

constexpr float kResendSeconds = 60;
constexpr float kBusyAfterFailureSeconds = 2;
constexpr size_t kCodeLength = 6;

constexpr char kLoginFailedNotice[] = "登录失败，请检查网络";

/// The places of a button's two looks among its children.
enum ButtonLook
{
    kIdle,
    kBusy
};

// The first two children must be the idle and the busy look, in this order. The idle look also
// makes the button clickable whatever has been typed, so the Free methods check the input again
// after it.
void ChangeConfirmButtonState(const Ref<Button>& buttonParent, ButtonLook flag)
{
    buttonParent->object().Child(kIdle)->SetActive(flag == kIdle);
    buttonParent->object().Child(kBusy)->SetActive(flag == kBusy);
    buttonParent->clickable = flag == kIdle;
}

const char* NoticeOfCodeRequest(int answer)
{
    switch (answer) {
    case BizCode::kOk: return "发送成功";
    case BizCode::kCodeAskedTooOften: return "发送的太频繁了哦";
    case BizCode::kCodeNotSent: return "发送失败";
    default: return "发送失败，请检查网络";
    }
}

// Index 0 is the mainland and sends the number bare; another index puts that entry's prefix before
// it and marks the request as overseas.
VerificationCodeRequest CodeRequestFor(const std::string& number, int areacodeNumber)
{
    if (areacodeNumber == 0)
        return {number, VerificationCodeRequest::AREA_MAINLAND};
    return {At(kAreaCodes, areacodeNumber).prefix + number, VerificationCodeRequest::AREA_OVERSEAS};
}

void OnBtnAgreementClick()
{
    Device::OpenUrl(AppConfig::URL_TERMS());
}

void OnBtnPrivacyClick()
{
    Device::OpenUrl(AppConfig::URL_PRIVACY());
}

} // namespace

void LoginScene::BindCodePages()
{
    phoneInput->onChanged.Add({this, &LoginScene::OnPhoneValueChange});
    codeInput->onChanged.Add({this, &LoginScene::OnVerifyCodeValueChange});
    btnConfirmLogin->onClick.Add({this, &LoginScene::OnBtnConfirmLoginClick});
    btnResend->onClick.Add({this, &LoginScene::OnResendClick});
    ClickAction::Bind(btnLogin, {this, &LoginScene::OnLoginClick});
    Get<Button>("PhonePage/Agreement")->onClick.Add(OnBtnAgreementClick);
    Get<Button>("PhonePage/Privacy")->onClick.Add(OnBtnPrivacyClick);
    ClickAction::Bind(Get<Button>("VerifyCodePage/Back"), {this, &LoginScene::OnVerifyCodeReturnClick});
}

void LoginScene::CheckBtnConfirmLoginValiable()
{
    btnConfirmLogin->clickable = At(kAreaCodes, areacodeNumber).Accepts(phoneInput->Value());
}

void LoginScene::OnPhoneValueChange(const std::string& number)
{
    // The field is rewritten first because FreeConfirmButton reads the field, not the argument.
    phoneInput->SetValue(At(kAreaCodes, areacodeNumber).WithoutPrefix(number));
    FreeConfirmButton();
}

/// Unless a code is on its way to that very number.
void LoginScene::FreeConfirmButton()
{
    if (askedNumbers.contains(phoneInput->Value()))
        return ChangeConfirmButtonState(btnConfirmLogin, kBusy);
    // The idle look switches the button on, so the check of the number has to come second.
    ChangeConfirmButtonState(btnConfirmLogin, kIdle);
    CheckBtnConfirmLoginValiable();
}

void LoginScene::OnVerifyCodeValueChange(const std::string& code)
{
    btnLogin->clickable = code.size() >= kCodeLength;
}

void LoginScene::FreeLoginButton()
{
    ChangeConfirmButtonState(btnLogin, kIdle);
    OnVerifyCodeValueChange(codeInput->Value());
}

LoginScene::Place LoginScene::CurrentPlace() const
{
    // On the number's page the typed number counts, elsewhere the one that the code page was
    // opened for. Editing the number or changing the page therefore makes an earlier Place
    // unequal.
    return {currentSubPage, currentSubPage == LoginSubPageType::PhonePage ? phoneInput->Value() : currentPhoneStr};
}

void LoginScene::OnBtnConfirmLoginClick()
{
    if (!agreeToggle->IsOn()) {
        Toast::Show(object(), "须同意用户协议和隐私政策");
        return;
    }
    AudioManager::PlayButtonClickEffect();
    // With 20 seconds left, say, the parent returns to the code page and no second message is
    // sent.
    if (SecondsLeft(phoneInput->Value()) > 0)
        OpenCodePage(phoneInput->Value());
    else
        ConfirmSendVerifyCodeRequest();
}

void LoginScene::ConfirmSendVerifyCodeRequest()
{
    EventTracker::SendEvent("login_click_send_code");
    ChangeConfirmButtonState(btnConfirmLogin, kBusy);
    // By the time of the reply another number may be in the field, and its button is not this
    // request's to free. After a failure the button stays busy for two more seconds, which slows
    // down repeated tries.
    const Action free(this, [this, number = phoneInput->Value()] {
        if (phoneInput->Value() == number)
            FreeConfirmButton();
    });
    RequestVerifyCode(free, {this, [this, free](const std::string&) { WaitMoment(kBusyAfterFailureSeconds, free); }});
}

void LoginScene::OnResendClick()
{
    EventTracker::SendEvent("login_click_resend_code");
    // The parent may have gone back to the number's page meanwhile.
    RequestVerifyCode({this, &LoginScene::FreeConfirmButton},
                      {this, [this](const std::string&) { FreeConfirmButton(); }});
    // OnFrame keeps it off afterwards, as the number is now in askedNumbers.
    btnResend->clickable = false;
}

/// The request belongs to the app object: its outcome is reported even when the scene has gone.
void LoginScene::RequestVerifyCode(Action success, Callback<const std::string&> fail)
{
    const Place asked = CurrentPlace();
    askedNumbers.insert(asked.number);
    const Callback<int> showOutcome(this, [this, asked](int code) {
        // This has to come before the success and fail callbacks: FreeConfirmButton would still
        // find the number here and leave the button busy.
        askedNumbers.erase(asked.number);
        // Who asks too often has a code already, perhaps from before the app was closed to read it.
        const bool hasCode = code == BizCode::kOk || code == BizCode::kCodeAskedTooOften;
        // The countdown starts even if the parent has moved on, so confirming this number later
        // opens the code page without another request.
        if (hasCode)
            codeTimers[asked.number] = kResendSeconds;
        if (CurrentPlace() != asked)
            return;
        if (hasCode)
            OpenCodePage(asked.number);
        Toast::Show(object(), NoticeOfCodeRequest(code));
    });

    const auto failWith = [showOutcome, fail](int code, const std::string& message) {
        // The code itself is handed on, not just the fact of a failure, since kCodeAskedTooOften
        // still opens the code page.
        showOutcome(code);
        EventTracker::SendEventWithMessage("login_send_code_fail", message);
        fail(message);
    };
    const auto onReply = [showOutcome, success, failWith](const Response& response) {
        const auto envelope = response.GetBizBody().value_or(Response::BizBody<EmptyResponseBody>());
        if (!envelope.IsBizOk())
            return failWith(envelope.code, envelope.message);
        showOutcome(envelope.code);
        EventTracker::SendEvent("login_send_code_success");
        success();
    };
    const auto onFailure = [failWith](int, const std::string& message) { failWith(0, message); };
    HttpClient().SendRequest(CodeRequestFor(asked.number, areacodeNumber), Unowned(onReply), Unowned(onFailure));
}

void LoginScene::OpenCodePage(const std::string& number)
{
    // The exchange stores the new number and yields the old one. Another number clears the typed
    // code and frees the button from a login begun for the old one; the same number keeps what was
    // typed.
    if (std::exchange(currentPhoneStr, number) != number) {
        codeInput->SetValue("");
        FreeLoginButton();
    }
    SetVerifyCodeInfo();
    SwitchPage(LoginSubPageType::VerifyCodePage, true);
}

void LoginScene::SetVerifyCodeInfo()
{
    txtVerifyCodeDesc->text = "验证码已发送至：" + currentPhoneStr;
    btnResend->clickable = MayResend();
}

void LoginScene::OnVerifyCodeReturnClick()
{
    EventTracker::SendEvent("login_click_send_code_back");
    // If a resend for the number in the field is still under way, this shows the confirm button
    // busy; the reply frees it.
    FreeConfirmButton();
    SwitchPage(LoginSubPageType::PhonePage, false);
}

float LoginScene::SecondsLeft(const std::string& phone) const
{
    const auto timer = codeTimers.find(phone);
    // A number that never got a code has no entry and counts as run out.
    return timer == codeTimers.end() ? 0 : timer->second;
}

bool LoginScene::MayResend() const
{
    return SecondsLeft(currentPhoneStr) <= 0 && !askedNumbers.contains(currentPhoneStr);
}

void LoginScene::CountDown(float seconds)
{
    // The timers of all numbers run down, not only the one on show. They stop at 0, which
    // SecondsLeft treats like a missing entry.
    for (auto& [phone, left] : codeTimers)
        left = std::max(0.f, left - seconds);
}

void LoginScene::OnFrame()
{
    CountDown(Clock::FrameTime());
    if (currentPhoneStr.empty())
        return;
    const float left = SecondsLeft(currentPhoneStr);
    // The fraction is cut off: 59.9 shows 59, and during the last second the label shows 0 while
    // the button stays off.
    btnResend->Get<Text>("Label")->text = left > 0 ? fmt::format("重新发送({0})", int(left)) : "重新发送";
    btnResend->clickable = MayResend();
}

/// The parent leaves the app to read the message, and no frames run meanwhile.
void LoginScene::OnPauseChanged(bool isPaused)
{
    const std::int64_t now = Clock::UtcMilliseconds();
    if (isPaused)
        lastPauseTime = now;
    else if (const auto since = std::exchange(lastPauseTime, std::nullopt); since && now > *since)
        CountDown(float(now - *since) / 1000);
}

void LoginScene::OnLoginClick()
{
    ChangeConfirmButtonState(btnLogin, kBusy);
    // Whoever has gone back to enter another number has given this login up.
    const auto isCurrent = [this, asked = CurrentPlace()] {
        // If the number is still the same, the abandoned login frees its button here, ready for
        // the parent's return. If it has changed, OpenCodePage has freed the button already, and
        // it may be busy with a newer login.
        if (CurrentPlace() != asked && currentPhoneStr == asked.number)
            FreeLoginButton();
        return CurrentPlace() == asked;
    };
    const auto onReply = [this, isCurrent](const Response& response) {
        if (isCurrent())
            OnLoginReply(response);
    };
    const auto onFailure = [this, isCurrent](int, const std::string& message) {
        if (isCurrent())
            OnLoginFailed(message, kLoginFailedNotice);
    };
    // The request is built at the click, so edits made before logIn runs do not alter it.
    const auto logIn = [=, this, request = UserLoginRequest(currentPhoneStr, codeInput->Value())] {
        HttpClient(this).SendRequest(request, {this, onReply}, {this, onFailure});
    };
    AccountDeletions::Finish(currentPhoneStr, {this, logIn});
}

void LoginScene::OnLoginReply(const Response& response)
{
    const auto envelope = response.GetBizBody<UserData>().value_or(Response::BizBody<UserData>());
    // A reply without whole user data counts as a failed login even if its code is fine, so no
    // partial account is ever set here.
    if (!envelope.IsBizOk() || !envelope.data || !envelope.data->IsWhole()) {
        const bool isCodeWrong = envelope.code == BizCode::kWrongVerificationCode;
        return OnLoginFailed(envelope.message, isCodeWrong ? "验证码错误，请重新输入" : kLoginFailedNotice);
    }

    Toast::Show(object(), "登录成功");
    AccountDeletions::Withdraw(envelope.data->phone);
    // The account must be set before the profile pages open, because they write into the held one.
    // A newcomer's game data is synced only when those pages are done.
    PlayerAccountManager::GetInstance().SetAccount(Account::From(*envelope.data));
    if (envelope.data->is_newer) {
        EventTracker::SendEvent("register_success");
        SwitchPage(LoginSubPageType::SexPage, true);
    } else {
        EventTracker::SendEvent("login_manual_success");
        SyncPlayerGameData();
    }
}

void LoginScene::OnLoginFailed(const std::string& message, const char* notice)
{
    EventTracker::SendEventWithMessage("login_manual_fail", message);
    Toast::Show(object(), notice);
    // The button keeps its busy look for two seconds, then becomes clickable only if the code is
    // still long enough.
    WaitMoment(kBusyAfterFailureSeconds, [this] { FreeLoginButton(); });
}

} // namespace Zelto
