/*
 * Turns a row of child toggles into one numbered choice. Every change of a toggle passes through
 * OnToggled, which recolours the label and then reports the child's place, unless the toggle went
 * off or Mark caused the change.
 */
#include "shell/settings/choice_row.h"

#include "engine/ui/text.h"
#include "foundation/audio/audio_manager.h"

namespace Zelto {
namespace {

constexpr Color kLabelOn{1, 1, 1, 1};
constexpr Color kLabelOff{0.6f, 0.6f, 0.6f, 1};

void ColourLabel(Toggle& toggle, bool isOn)
{
    toggle.Get<Text>("Label")->color = isOn ? kLabelOn : kLabelOff;
}

} // namespace

COMPONENT(ChoiceRow);

void ChoiceRow::OnBuilt()
{
    for (const Ref<Object>& child : object().Children()) {
        const Ref<Toggle> toggle = child->Get<Toggle>();
        toggle->onChanged.Add({this, [this, toggle](bool isOn) { OnToggled(*toggle, isOn); }});
        ColourLabel(*toggle, toggle->startsOn);
    }
}

void ChoiceRow::Mark(int index)
{
    // While this is set, OnToggled still recolours the labels but neither clicks nor sends, so
    // marking a row does not come back to its owner as a choice.
    mIsMarking = true;
    for (const Ref<Object>& child : object().Children())
        child->Get<Toggle>()->SetOn(child->Place() == index);
    mIsMarking = false;
}

void ChoiceRow::OnToggled(Toggle& toggle, bool isOn)
{
    ColourLabel(toggle, isOn);
    if (!isOn || mIsMarking)
        return;
    AudioManager::PlayButtonClickEffect();
    onChosen.Send(toggle.object().Place());
}

} // namespace Zelto
