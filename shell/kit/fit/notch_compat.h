#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// When it starts, moves its object's children down below the display's notch. No shipped scene has it, as the whole
/// canvas begins below the notch.
class NotchCompat final : public Component
{
public:
    bool _ApplyToSelf = false; ///< Moves the object itself instead.
    FIELDS(_ApplyToSelf)

private:
    void OnStarted() override;
};

/// Exempts its object from the parent's NotchCompat. No shipped scene has it.
class AntiNotchCompat final : public Component
{
};

} // namespace Zelto
