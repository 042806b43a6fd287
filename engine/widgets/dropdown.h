#pragma once

#include "engine/widgets/pressable.h"

namespace engine {

/// One option out of a list that opens on a click. Its child "Label" shows the chosen one.
class Dropdown final : public Pressable
{
public:
    /// Also for changes by code, and only when the index changes.
    Event<int> onChanged;

    /// The options it starts with.
    std::vector<std::string> options;
    /// Covers the screen and closes on a click (a ClickHandler). Its child "Panel" is a ScrollView, which is set below
    /// the dropdown, or above it when there is more room.
    Ref<Template> list;
    /// Copied into the list for each option: a Button with the children "Text" and "Checkmark".
    Ref<Template> item;
    FIELDS_AFTER(Pressable, options, list, item)

    /// Keeps the index where the new options reach that far; else it becomes the last one, which is a change.
    void SetOptions(std::vector<std::string> texts);

    int Index() const { return mIndex; }
    /// Clamps to the options.
    void SetIndex(int index);
    /// Empty when there are no options.
    std::string ChosenText() const;

    void Enter(std::string_view value) override;

private:
    void OnBuilt() override { ShowChoice(); }
    void OnHidden() override;
    void OnClicked() override { Open(); }

    void Open();
    void Close();
    void PlacePanel(Object& panel, float wantedHeight) const;
    void ShowChoice();

    int mIndex = 0;
    Ref<Object> mOpenList;
};

} // namespace engine
