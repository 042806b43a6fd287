#pragma once

#include "engine/widgets/pressable.h"

namespace engine {

/// On or off; a click turns it over. It belongs to the nearest ToggleGroup above it, if there is one.
class Toggle final : public Pressable
{
public:
    /// Also for changes by code and by its group, and only when the value really changes.
    Event<bool> onChanged;

    bool startsOn = false;
    /// Shown while it is on. Unless given, the child "Background/Checkmark".
    Ref<Object> checkmark;
    FIELDS_AFTER(Pressable, startsOn, checkmark)

    bool IsOn() const { return mIsOn; }
    /// The toggle of the group that was on hears of its change first.
    void SetOn(bool on);

    void Enter(std::string_view value) override;

private:
    void OnBuilt() override;
    void OnClicked() override;
    void Show(bool on);
    bool IsHeldOnByGroup() const;

    bool mIsOn = false;
};

/// Keeps at most one of the toggles below it on. It may be laid out with none on.
class ToggleGroup final : public Component
{
public:
    /// Whether a click on the toggle that is on switches it off.
    bool allowsNone = false;
    FIELDS(allowsNone)

    /// In tree order, hidden ones included.
    std::vector<Ref<Toggle>> TogglesOn() const;
};

} // namespace engine
