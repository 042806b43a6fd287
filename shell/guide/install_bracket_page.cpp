/*
 * Runs the bracket page on timers that Begin starts together: the tilt check, the offer to skip
 * and an analytics event for a long stay. An upright tablet leads through OnUpright to the success
 * picture and then to the base class, which closes the page and runs the next step. The button
 * "NextBtn" leaves this chain and enters the planet directly.
 */
#include "shell/guide/install_bracket_page.h"

#include "engine/input/input.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/guide/bracket_install_animator.h"
#include "shell/guide/bracket_install_controller.h"
#include "shell/kit/click_action.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto {
namespace {

// Seconds since the launch.
constexpr float kTiltCheckAt = 8;
constexpr float kBracketSkipAt = 30;
constexpr float kBracketTimeoutAt = 60;

} // namespace

COMPONENT(InstallBracketPage);

void InstallBracketPage::OnCreated()
{
    GuidePage::OnCreated();
    mAnimator = Get<BracketInstallAnimator>("InstallDeviceAnimation");
    mBackButton = Get<GameNaviBackButton>("BackHomeButton");
    ClickAction::Bind(Get<Button>("NextBtn"), {this, &InstallBracketPage::OnClickEnter});
}

void InstallBracketPage::OnShown()
{
    GuidePage::OnShown();
    // Clears what the last Close set, so that the skip button can be offered again on a second
    // visit.
    isSucess = false;
    Get("NextBtn")->SetActive(true);
    EventTracker::SendEvent("home_install_base_enter");
}

void InstallBracketPage::OnFrame()
{
    if (Input::IsTouched())
        mBackButton->Appear();
}

void InstallBracketPage::OnHidden()
{
    EventTracker::SendEvent("home_install_base_exit");
    GuidePage::OnHidden();
}

void InstallBracketPage::Begin()
{
    mBackButton->Appear(); // It may have faded during the last visit, and would slide in unseen.
    mBackButton->Show();
    mAnimator->PlayInstallAction();
    // The first stage of the animation, 4.333 seconds, is over by then. With the check's own 1.6
    // seconds, success comes about 9.6 seconds after Begin at the earliest.
    WaitMoment(kTiltCheckAt, [this] {
        Get<BracketInstallController>()->Check({this, &InstallBracketPage::OnUpright});
    });
    WaitMoment(kBracketSkipAt, [this] {
        if (!isSucess)
            mSkipButton->SetActive(true);
    });
    WaitMoment(kBracketTimeoutAt, [] { EventTracker::SendEvent("home_install_timeout"); });
}

void InstallBracketPage::Close()
{
    // Read by the wait for the skip button, which then leaves the button hidden.
    isSucess = true;
    GuidePage::Close();
}

void InstallBracketPage::OnUpright()
{
    EventTracker::SendEvent("home_install_base_success");
    mAnimator->PlayInstallSuccess();
    HandOnAfterSuccess();
}

/// Straight into the planet. Unlike after a skip, the guide comes again at the next one.
void InstallBracketPage::OnClickEnter()
{
    // With the action gone, nothing leads on to the mirror page. ShouldInstallDevice stays as it
    // was, which is why the guide comes again.
    mNextStep = {};
    Log::I("InstallBracketPage_ClickSkipBtn");
    GameSceneManager::EnterPlanet();
}

} // namespace Zelto
