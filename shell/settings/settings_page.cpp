/*
 * Connects the entries of the settings with their sibling pages, sliders and links, and runs the
 * feedback. A submitted report goes through a chain of callbacks: first the bug report, then the
 * logs, and the last log decides the result. A timeout is renewed at each step and counts as a
 * failure when it runs out. A countdown in OnFrame keeps presses that follow too soon from
 * starting another report. All panels are found and bound once, in OnCreated.
 */
#include "shell/settings/settings_page.h"

#include "engine/device/device.h"
#include "engine/time/clock.h"
#include "engine/widgets/slider.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/app_config.h"
#include "foundation/app/host_values.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/diagnostics/log_uploader.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/net/requests.h"
#include "shell/kit/click_action.h"
#include "shell/kit/toast.h"
#include "shell/parents/parent_verify_dialog.h"
#include "shell/start/app_version.h"

namespace Zelto {
namespace {

constexpr const char* kEntries = "ScrollView/ViewPoint/Content";
constexpr float kSecondsBetweenReports = 10;
constexpr float kUploadTimeoutSeconds = 60;

constexpr const char* kFeedbackSent = "问题反馈成功，我们会尽快安排工程师与您联系...";
constexpr const char* kFeedbackFailed = "提交失败，请重试";

void LogInAndComeBack()
{
    // These values outlive the scene, so they must be set before the change: this page cannot hand
    // them over itself.
    GameTmpDataManager::instance.mPreSceneName = "03.Home";
    GameTmpDataManager::instance.mIsOpenSettings = true;
    GameSceneManager::LoadSceneAsync("02.Login");
}

} // namespace

COMPONENT(SettingsPage);

void SettingsPage::OnCreated()
{
    mIDText = Get<Text>("img_setting_info/IDText");
    mVersionText = Get<Text>("img_setting_info/VersionText");
    mVolumePageTrans = Sibling("VolumePage");
    mServicePageTrans = Sibling("ServicePage");
    mAboutUsPageTrans = Sibling("AboutUsPage");
    mPictureCorrectionTrans = Sibling("PictureCorrectionPage");
    mScreenRotationTrans = Sibling("ScreenRotationPage");
    mUploadTrans = Sibling("UnloadTrans");
    mSubmitFeedbckTrans = Sibling("SubmitFeedbackTrans");
    mFeedbackText = mSubmitFeedbckTrans->Get<Text>("FeedbackText");
    mloginTipsTrans = Sibling("LoginTipsTrans");

    // The binding needs the siblings found above, so it has to come after them.
    BindVolumes();
    BindEntries();
    BindFeedback();

    Get(kEntries)->Get("ButtonCorection")->SetActive(true);
    for (const Ref<Object>& panel : {mUploadTrans, mSubmitFeedbckTrans, mloginTipsTrans})
        panel->SetActive(false);
    mIDText->text = HostValues::DEVICE_ID;
    mVersionText->text = "<b>当前版本</b> v" + HostValues::VERSION;
    // Starts full, because Submit takes anything below the full ten seconds for a countdown that
    // is still running.
    mClickSubmitBtnTime = kSecondsBetweenReports;
    CheckUpdate();
}

void SettingsPage::OnFrame()
{
    if (!mIsClickSubmitBtn)
        return;
    // Runs only after a press by a player who is logged in. The value falls from 10 to below 0,
    // and until then Submit repeats the last result.
    mClickSubmitBtnTime -= Clock::FrameTime();
    if (mClickSubmitBtnTime < 0) {
        // Filling it up again is what allows the next report, and clearing the flag keeps it full
        // until then.
        mClickSubmitBtnTime = kSecondsBetweenReports;
        mIsClickSubmitBtn = false;
    }
}

void SettingsPage::Close()
{
    // SettingsController::Perform answers to this name and hides the settings as a whole, not just
    // this page.
    object().SendUpwards("CloseSettings");
}

void SettingsPage::BindPage(std::string_view entry, const Ref<Object>& page, std::initializer_list<const char*> closers)
{
    // The page is captured by value, since the click comes long after this call and its reference
    // parameter have ended.
    ClickAction::Bind(Get(kEntries)->Get<Button>(entry), Unowned([page] { page->SetActive(true); }));
    // A page bound without closers gets no way out here and has to hide itself.
    for (const char* closer : closers)
        page->Get<Button>(closer)->onClick.Add(ClickAction::Close(page));
}

void SettingsPage::BindVolumes()
{
    const Ref<AudioManager> audio = AudioManager::GetInstance();
    const auto bind = [&](std::string_view path, float volume, void (AudioManager::*setVolume)(float)) {
        const Ref<Slider> slider = mVolumePageTrans->Get<Slider>(path);
        // Set before the listener is added, so that filling in the present volume does not come
        // back as a change.
        slider->SetValue(volume);
        slider->onChanged.Add({audio.get(), setVolume});
    };
    bind("MusicControl/Control", audio->GetBackgroundMusicVolume(), &AudioManager::SetBackgroundMusicVolume);
    bind("SoundEffectControl/Control", audio->GetEffectAudioVolume(), &AudioManager::SetEffectAudioVolume);
    bind("VoiceControl/Control", audio->GetDubAudioVolume(), &AudioManager::SetDubAudioVolume);
}

void SettingsPage::BindEntries()
{
    const Ref<Object> entries = Get(kEntries);
    ClickAction::Bind(Sibling("NaviBack")->Get<Button>(), {this, &SettingsPage::Close});

    ClickAction::Bind(entries->Get<Button>("ButtonPlayingMethod"),
                      {this, [this] { object().SendUpwards("ShowPlayingMethodPage"); }});
    ClickAction::Bind(entries->Get<Button>("ButtonMore"), {this, &SettingsPage::ClickMoreBtn});

    // Handed to the gate as its callback instead of being bound to the entry, so a tap on the
    // entry alone does not open the dialog. The inner action copies it, because this local ends
    // with BindEntries.
    const Action showTimeLimit{this, [this] { Sibling("GameTimeLimitLevelDialog")->SetActive(true); }};
    ClickAction::Bind(entries->Get<Button>("ButtonParentControl"),
                      {this, [this, showTimeLimit] { ParentVerifyDialog::Show(object(), showTimeLimit); }});

    BindPage("ButtonVolumeControl", mVolumePageTrans, {"ConfirmBtn"});
    BindPage("ButtonService", mServicePageTrans, {"ColseBtn", "ConfirmBtn"});
    BindPage("ButtonAboutUs", mAboutUsPageTrans, {"ColseBtn"});
    BindPage("ButtonCorection", mPictureCorrectionTrans);
    BindPage("ButtonScreenRotation", mScreenRotationTrans);

    ClickAction::Bind(mAboutUsPageTrans->Get<Button>("ZeltoBtn"),
                      [] { Device::OpenUrl(AppConfig::URL_OFFICIAL_WEB()); });
    ClickAction::Bind(mAboutUsPageTrans->Get<Button>("UserAgreementBtn"),
                      [] { Device::OpenUrl(AppConfig::URL_TERMS()); });
    ClickAction::Bind(mAboutUsPageTrans->Get<Button>("PrivacyPolicyBtn"),
                      [] { Device::OpenUrl(AppConfig::URL_PRIVACY()); });
}

void SettingsPage::BindFeedback()
{
    ClickAction::Bind(Get<Button>("img_setting_info/SubmitBtn"), {this, &SettingsPage::Submit});
    // Nobody has to watch an upload: it goes on behind the closed panel, and its result still comes up.
    mUploadTrans->Get<Button>("CloseBtn")->onClick.Add(ClickAction::Close(mUploadTrans));
    mSubmitFeedbckTrans->Get<Button>("ConfirmBtn")->onClick.Add(ClickAction::Close(mSubmitFeedbckTrans));
    ClickAction::Bind(mloginTipsTrans->Get<Button>("ConfirmBtn"), &LogInAndComeBack);
    mloginTipsTrans->Get<Button>("CloseBtn")->onClick.Add(ClickAction::Close(mloginTipsTrans));
}

void SettingsPage::CheckUpdate()
{
    const Ref<Button> entry = Get(kEntries)->Get<Button>("ButtonVersion");
    const std::optional<UpgradeInfo> upgrade = AppVersion::GetUpgradeInfo();
    // Missing upgrade information is treated like being up to date: the entry answers with a
    // toast, and the badge and the version line are left alone.
    if (!upgrade || !upgrade->need_update) {
        const auto sayUpToDate = [this] { Toast::Show(object(), "当前已是最新版本啦", Toast::DURATION_LONG); };
        return ClickAction::Bind(entry, {this, sayUpToDate});
    }

    mVersionText->text = "点击更新至v" + upgrade->version;
    entry->Get("Badge")->SetActive(true);
    // The url is copied out of the upgrade, which is a local and gone by the time of the tap.
    const Action update = Unowned([url = upgrade->url] { Device::OpenUrl(url); });
    ClickAction::Bind(entry, update);
    // The line asks to be tapped, so it answers too.
    ClickAction::AddTriggerListener(mVersionText->object(), ClickAction::Create(update));
}

void SettingsPage::Submit()
{
    // Comes before the flag is set, so a press without a login starts no countdown.
    if (!PlayerAccountManager::IsLogin())
        return mloginTipsTrans->SetActive(true);
    mIsClickSubmitBtn = true;
    // Four seconds after a report about 6 of the 10 are left, so the press shows the stored result
    // and uploads nothing. A full value means that no countdown has begun, and the report goes
    // out.
    if (mClickSubmitBtnTime < kSecondsBetweenReports)
        return ShowFeedbackResult();

    mUploadTrans->SetActive(true);
    // The wait begins before the report is sent, so that even an immediate answer finds it running
    // and can stop or renew it.
    AwaitUpload();
    LogUploader::ReportBugUpload(kBugReportPath, {this, &SettingsPage::OnBugReported});
}

void SettingsPage::OnBugReported(bool succeeded)
{
    // A failed report ends the attempt, and no logs are sent after it.
    if (!succeeded)
        return OnUploaded(false);
    // The logs get a fresh sixty seconds, however long the report took.
    AwaitUpload();
    LogUploader::Upload(kLogUploadPath, {this, &SettingsPage::OnLogUploaded}, true);
}

/// Only the newest one counts, which is sent last: an old one may be refused for good.
void SettingsPage::OnLogUploaded(bool succeeded, bool isLast)
{
    // With three logs, the first two callbacks only renew the wait, whatever their outcome, and
    // the third gives the result.
    if (isLast)
        OnUploaded(succeeded);
    else
        AwaitUpload();
}

/// The uploader keeps silent about some failures. The wait is the app's, since it must go on while this page is hidden.
void SettingsPage::AwaitUpload()
{
    // The handle is about to be overwritten. An earlier wait left running could no longer be
    // stopped, and would announce a failure during a later step.
    mUploadTimeout.Stop();
    mUploadTimeout = HostValues::sApp->After(kUploadTimeoutSeconds, Action(this, [this] { OnUploaded(false); }));
}

void SettingsPage::OnUploaded(bool succeeded)
{
    // Needed for a result that arrives in time, or the wait would still run out and replace it
    // with a failure.
    mUploadTimeout.Stop();
    mIsSubmitSucess = succeeded;
    ShowFeedbackResult();
}

// Submit calls this too, for a press during the countdown, so the outcome is read from
// mIsSubmitSucess, which outlasts the upload, and not passed in.
void SettingsPage::ShowFeedbackResult()
{
    mUploadTrans->SetActive(false);
    mSubmitFeedbckTrans->SetActive(true);
    mFeedbackText->text = mIsSubmitSucess ? kFeedbackSent : kFeedbackFailed;
    mSubmitFeedbckTrans->Get("Sent")->SetActive(mIsSubmitSucess);
    mSubmitFeedbckTrans->Get("Failed")->SetActive(!mIsSubmitSucess);
}

} // namespace Zelto
