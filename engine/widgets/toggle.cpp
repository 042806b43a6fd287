/*
 * Switches toggles and keeps at most one of a group on. Clicks, typed values and code meet in
 * SetOn, which shows the new state, switches off the others that the group finds on, and sends its
 * own event last. The group keeps no list but searches the tree each time.
 */
#include "engine/widgets/toggle.h"

namespace engine {

COMPONENT(Toggle);
COMPONENT(ToggleGroup);

void Toggle::OnBuilt()
{
    if (!checkmark)
        checkmark = Find("Background/Checkmark");
    Show(startsOn);
}

void Toggle::SetOn(bool on)
{
    if (on == mIsOn)
        return;
    Show(on);
    if (const auto group = object().FindInAncestors<ToggleGroup>(); group && on)
        for (const Ref<Toggle>& other : group->TogglesOn())
            if (other && other.get() != this)
                other->SetOn(false);
    if (on == mIsOn) // Else a handler has changed it again, and that has been told.
        onChanged.SendGuarded(on);
}

void Toggle::Show(bool on)
{
    mIsOn = on;
    if (checkmark)
        checkmark->SetActive(on);
}

void Toggle::OnClicked()
{
    if (!IsHeldOnByGroup())
        SetOn(!mIsOn);
}

bool Toggle::IsHeldOnByGroup() const
{
    const auto group = object().FindInAncestors<ToggleGroup>();
    return mIsOn && group && !group->allowsNone;
}

void Toggle::Enter(std::string_view value)
{
    if (value != "on" && value != "off")
        Fail("{} takes on or off, not \"{}\"", object().Path(), value);
    if (mIsOn == (value == "on"))
        return;
    if (IsHeldOnByGroup())
        Fail("{} goes off only when another toggle of its group goes on", object().Path());
    // The state differs from the one asked for here, so turning it over gives just that.
    SetOn(!mIsOn);
}

std::vector<Ref<Toggle>> ToggleGroup::TogglesOn() const
{
    std::vector<Ref<Toggle>> toggles = object().AllInTree<Toggle>(Hidden::Include);
    // The search also reaches into groups further down, whose toggles answer to their own nearest
    // group.
    std::erase_if(toggles, [this](const Ref<Toggle>& toggle) {
        return !toggle->IsOn() || toggle->object().FindInAncestors<ToggleGroup>().get() != this;
    });
    return toggles;
}

} // namespace engine
