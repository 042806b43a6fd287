/*
 * Guides the user through placing the mirror. Begin starts three things side by side: the
 * controller's checks, which report states to PlayAnimation, the offer to skip, and an event after
 * a longer wait. A new state changes the animation, and success also hands on to what follows. The
 * preview is tied to the page being shown.
 */
#include "shell/guide/adjust_reflector_page.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "recognition/services/reflector_service.h"
#include "shell/debug/debug_switches.h"
#include "shell/guide/reflector_install_animator.h"
#include "shell/guide/reflector_install_controller.h"

namespace Zelto {
namespace {

// Seconds since the launch.
constexpr float kReflectorSkipAt = 20;
// Reaching this sends an event and nothing more. It comes 40 seconds after the skip button.
constexpr float kReflectorTimeoutAt = 60;

constexpr float kSkipFadeSeconds = 0.5f;
constexpr char kSkipPromptFolder[] = "AnimalMath/Aduios";
constexpr char kPreviewPlace[] = "0,0.75,0.75,0";

} // namespace

COMPONENT(AdjustReflectorPage);

void AdjustReflectorPage::OnCreated()
{
    GuidePage::OnCreated();
    mAnimator = Get<ReflectorInstallAnimator>("InstallReflectorAnimation");
    mAnimator->SetActive(true);
}

void AdjustReflectorPage::OnShown()
{
    GuidePage::OnShown();
    EventTracker::SendEvent("home_install_reflector_enter");
    if (DebugSwitches::WantsPreview())
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kPreviewPlace);
}

void AdjustReflectorPage::OnHidden()
{
    EventTracker::SendEvent("home_install_reflector_exit");
    if (DebugSwitches::WantsPreview())
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
    // Comes last, the reverse of OnShown, so the page's own steps lie inside those of the base.
    GuidePage::OnHidden();
}

void AdjustReflectorPage::Begin()
{
    // Forgets the state of an earlier run, so that the first report plays even if it is the same
    // as the last one then.
    mCurrentState = kNoState;
    Get<ReflectorInstallController>()->Check({this, &AdjustReflectorPage::PlayAnimation});
    Start(OfferSkip());
    WaitMoment(kReflectorTimeoutAt, [] { EventTracker::SendEvent("home_install_reflector_timeout"); });
}

Routine AdjustReflectorPage::OfferSkip()
{
    co_await Seconds(kReflectorSkipAt);
    mSkipButton->SetActive(true);
    const Ref<Graphic> picture = mSkipButton->Get<Graphic>();
    // Made transparent right after it is activated, so that the fade has somewhere to start from.
    picture->color = {1, 1, 1, 0};
    TweenAlpha(picture, 1, kSkipFadeSeconds);
    co_await Seconds(kSkipFadeSeconds); // Not the tween's completion, which would also come on a closed page.
    AudioManager::GetInstance()->PlayAudioFromResource(kSkipPromptFolder, "zuri_152");
}

void AdjustReflectorPage::PlayAnimation(int state)
{
    // Stores the new state and compares it with the old one in one step. Repeated reports of a
    // missing mirror thus do not restart the animation, and a repeated success does not hand on
    // twice.
    if (state == std::exchange(mCurrentState, state))
        return;
    // A state without a case is remembered, but leaves the current animation alone.
    switch (state) {
    case ReflectorService::MIRROR_SUCCESS:
        mAnimator->PlayInstallSuccess();
        HandOnAfterSuccess();
        EventTracker::SendEvent("home_install_reflector_success");
        break;
    case ReflectorService::MIRROR_MISSING_ERROR: mAnimator->PlayInstallAction(); break;
    case ReflectorService::MIRROR_LOCATION_LEFT_ERROR: mAnimator->PlayMoveLeftAction(); break;
    case ReflectorService::MIRROR_LOCATION_RIGHT_ERROR: mAnimator->PlayMoveRightAction(); break;
    }
}

} // namespace Zelto
