#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Keeps the app running awake at 60 frames a second, whatever rate it had chosen. Its object outlives the scene.
/// No shipped scene has it, and the name means nothing more: the engine proper is the namespace `engine`.
class Engine final : public Component
{
public:
    static inline Ref<Engine> Instance;

private:
    void OnCreated() override { Instance = this; }
    void OnStarted() override;
};

} // namespace Zelto
