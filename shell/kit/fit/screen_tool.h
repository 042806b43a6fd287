#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// When it starts, keeps the frame's pieces on a screen taller than the reference, and its own box colliders on others.
/// No shipped scene has it.
class ScreenTool final : public Component
{
public:
    std::vector<Ref<Object>> Frame;
    FIELDS(Frame)

private:
    void OnStarted() override;
};

} // namespace Zelto
