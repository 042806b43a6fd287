#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Pulses without end. Once its tweens have been killed it stands still until `isPlay` is cleared.
class PingPongScale final : public Component
{
public:
    float toScale = 1.2f, fromScale = 1.2f;
    float time = 1; ///< Of each way.
    bool isPlay = false;
    FIELDS(toScale, fromScale, time, isPlay)

private:
    void OnFrame() override;
};

/// Calls for a tap: pulses twice, rests for a second, and begins again.
class PingPongBtn final : public Component
{
public:
    float toScale = 1.2f, fromScale = 1;
    float time = 0.4f; ///< Of each way.
    bool isPlay = false;
    FIELDS(toScale, fromScale, time, isPlay)

private:
    void OnFrame() override;
};

} // namespace Zelto
