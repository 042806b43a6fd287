/*
 * Passes each envelope from the host to MessageBridge under Guarded, on an object kept across
 * scene loads so that envelopes still arrive after a switch.
 */
#include "foundation/host/message_manager.h"

#include "engine/scene/scene.h"
#include "foundation/host/message_bridge.h"

namespace Zelto {

COMPONENT(MessageManager);

void MessageManager::OnMessage(const char* json)
{
    Guarded([json] { MessageBridge::GetInstance().OnMessage(json); });
}

void MessageManager::OnCreated()
{
    Scene::KeepAcrossLoads(object());
}

} // namespace Zelto
