#pragma once

#include "games/cardalphabet/runner/data/runner_words.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::CardAlphabet {

/// Offers to go on or to leave while time stands still. It also brings the back button up at every touch.
class PauseView final : public Component, private RunnerWords
{
public:
    Ref<GameNaviBackButton> exitBtn;
    FIELDS(exitBtn)

private:
    void OnStarted() override;
    void OnFrame() override;

    void ShowUI(const EventArgument&) { Show(pauseTrans); }
    void Leave();

    Ref<Object> pauseTrans;
};

} // namespace Zelto::CardAlphabet
