#include "shell/start/permission_scene.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/app/consent.h"
#include "foundation/host/message_bridge.h"
#include "foundation/host/message_schemas.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/start/app_version.h"
#include "shell/start/privacy_dialog.h"

namespace Zelto {
namespace {

void EnterApp()
{
    MessageBridge::SendMessage(MessageSchemas::APP_EVENT_INIT);
    EventTracker::SendEvent("app_enter");
    GameSceneManager::LoadLogin(false);
}

} // namespace

COMPONENT(PermissionScene);

void PermissionScene::OnStarted()
{
    AppVersion::Check();
    if (Consent::IsStored())
        return EnterApp();

    PrivacyDialog::Show(object(), [] {
        Consent::Give();
        EnterApp();
    });
}

} // namespace Zelto
