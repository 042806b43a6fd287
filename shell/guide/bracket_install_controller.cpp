/*
 * Samples gravity on a timer and calls back once after an unbroken run of upright samples; a
 * single tilted sample starts the count over.
 */
#include "shell/guide/bracket_install_controller.h"

#include "engine/device/device.h"
#include "foundation/log/log.h"

namespace Zelto {
namespace {

constexpr double kFirstSampleSeconds = 0.1;
constexpr double kSampleSeconds = 0.5;

bool IsUpright()
{
    const Vec3 gravity = Device::Gravity(); // Zero without a gyroscope.
    return gravity.y < BracketInstallController::GRAVITY_Y || gravity == Vec3();
}

} // namespace

COMPONENT(BracketInstallController);

void BracketInstallController::OnCreated()
{
    if (!Device::hardware.hasGyroscope || !Device::settings.isGyroscopeEnabled)
        Log::W("Gyroscope is not supported!");
}

void BracketInstallController::Check(Action callback)
{
    // A new check replaces a running one, so two never count side by side.
    StopTasks();
    Start(WaitUntilUpright(std::move(callback)));
}

Routine BracketInstallController::WaitUntilUpright(Action callback)
{
    // The count must exceed 3, so the fourth upright sample in a row ends the loop, at the
    // earliest after 0.1 + 3 * 0.5 = 1.6 seconds.
    for (int uprightInARow = 0, samples = 0; uprightInARow <= INSTALLED_STATE_COUNT; ++samples) {
        co_await Seconds(samples == 0 ? kFirstSampleSeconds : kSampleSeconds);
        uprightInARow = IsUpright() ? uprightInARow + 1 : 0;
    }
    callback();
}

} // namespace Zelto
