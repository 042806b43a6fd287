#pragma once

#include "engine/widgets/toggle.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Numbers the toggles that are its object's children. A ToggleGroup beside it keeps only one of them on.
class ChoiceRow final : public Component
{
public:
    static constexpr int kNone = -1;

    /// A finger has turned the toggle of this index on. The click has sounded.
    Event<int> onChosen;

    /// Turns that toggle on and all others off, without a sound or an event.
    void Mark(int index);

private:
    void OnBuilt() override;
    void OnToggled(Toggle& toggle, bool isOn);

    bool mIsMarking = false;
};

} // namespace Zelto
