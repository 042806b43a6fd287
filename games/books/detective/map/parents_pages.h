#pragma once

#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

// What the map has for grown-ups.

namespace Zelto::TOLV {

/// A click sends the event, sounds, and runs the action.
void BindReported(const Ref<Button>& button, std::string eventId, Action action);

/// At the first visit: asks a parent to stay close and to choose the difficulty, and shows where that can be changed.
class UIParentsConfirmation final : public Behaviour
{
public:
    void Show(Action doneCallback);

private:
    void OnStarted() override { Start(Confirm()); }
    Routine Confirm();
    Routine Ask(std::string dialog, std::string voice, std::string eventId);

    Action mDoneCallback;
};

/// The three difficulties in a row. A choice is saved at once.
class UISelectLevel final : public Behaviour
{
    void OnStarted() override;
};

/// The difficulty, which is saved when the page is hidden, and the customer service's code.
class StartGameSettingPage final : public Behaviour
{
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
    void ShowServiceCode(bool shown) const;
};

} // namespace Zelto::TOLV
