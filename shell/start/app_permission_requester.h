#pragma once

#include "engine/scene/component.h"
#include "foundation/host/message_bridge.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Gets the camera permission from the host, and tells a parent who has refused it where to give it.
class AppPermissionRequester final : public Component, MessageObserver
{
public:
    /// Runs the callback once the permission is there.
    void Request(Action callback);

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnMessage(const Message& message) override;

    Action mCallback;
};

} // namespace Zelto
