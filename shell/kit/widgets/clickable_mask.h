#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Covers the screen and swallows every touch, while a guide runs (App/Kit/ClickableMask).
class ClickableMask final : public Component
{
public:
    void Dismiss() { SetActive(false); }
};

} // namespace Zelto
