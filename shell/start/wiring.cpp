#include "shell/start/wiring.h"

#include "engine/scene/scene.h"
#include "foundation/app/app.h"

namespace Zelto {
namespace {

constexpr int kBootSceneIndex = 0;

AppHooks WireHooks()
{
    AppHooks hooks;
    return hooks;
}

} // namespace

void StartApp()
{
    App::sHooks = WireHooks();
    Scene::Load(kBootSceneIndex);
}

} // namespace Zelto
