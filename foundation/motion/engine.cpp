/*
 * Applies its device settings when the component starts, replacing the values held until then, and
 * keeps its object across scene loads.
 */
#include "foundation/motion/engine.h"

#include "engine/device/device.h"
#include "engine/scene/scene.h"

namespace Zelto {

COMPONENT(Engine);

void Engine::OnStarted()
{
    Device::settings.runsInBackground = true;
    Device::settings.keepsScreenAwake = true;
    Device::settings.targetFrameRate = 60;
    Scene::KeepAcrossLoads(object());
}

} // namespace Zelto
