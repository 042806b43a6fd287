/*
 * Filters the mirror reports of the vision library. While the object is shown it listens for
 * reports, Check starts a loop that keeps requesting the reflector mode, and a state reaches the
 * callback after three equal reports in a row.
 */
#include "shell/guide/reflector_install_controller.h"

#include "foundation/app/app_config.h"
#include "recognition/core/ai_core.h"
#include "recognition/services/reflector_service.h"

namespace Zelto {
namespace {

constexpr double kPollSeconds = 0.2;

} // namespace

COMPONENT(ReflectorInstallController);

void ReflectorInstallController::OnShown()
{
    ReflectorService::AddOnReflectorStateCallback({this, &ReflectorInstallController::OnReflectorState});
}

void ReflectorInstallController::OnHidden()
{
    ReflectorService::RemoveOnReflectorStateCallback({this, &ReflectorInstallController::OnReflectorState});
    AiCore::StopAskingForFrame();
}

void ReflectorInstallController::Check(Callback<int> callback)
{
    mCallback = std::move(callback);
    // The last state may stay: from zero, the first report counts as 1 whether it equals that
    // state or not.
    mEqualInARow = 0;
    mPolling.Stop();
    mPolling = Start(Poll());
}

Routine ReflectorInstallController::Poll()
{
    while (true) {
        AiCore::SetMode(AiCore::MODE_REFLECTOR_SERVICE);
        co_await Seconds(kPollSeconds);
    }
}

void ReflectorInstallController::OnReflectorState(int state)
{
    // On such a channel any three reports end in success, whatever they say.
    if (AppChannels::IsDeviceInstallationDefaultOK())
        state = ReflectorService::MIRROR_SUCCESS;
    mEqualInARow = state == mLastState ? mEqualInARow + 1 : 1;
    mLastState = state;
    if (mEqualInARow < INSTALLED_STATE_COUNT)
        return;

    // Starting over makes a steady state come through again at every third report: the 3rd, 6th,
    // 9th and so on.
    mEqualInARow = 0;
    // Stopped before the callback, so that a Check made from inside it keeps its new polling.
    if (state == ReflectorService::MIRROR_SUCCESS)
        mPolling.Stop();
    mCallback(state);
}

} // namespace Zelto
