#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Where the host's calls arrive. It stands on a top-level object of the boot scene and stays for the whole run.
class MessageManager : public Component
{
public:
    /// One envelope. An observer's failure is logged here, so that it never reaches the host.
    void OnMessage(const char* json);

private:
    void OnCreated() override;
};

} // namespace Zelto
