/*
 * Connects the pause panel with its two buttons: one only hides it, the other leaves the pause,
 * notes that in the save and returns to the map.
 */
#include "games/cardalphabet/runner/play/pause_view.h"

#include "engine/input/input.h"
#include "games/kit/pause/game_pause.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {

COMPONENT(PauseView);

void PauseView::OnStarted()
{
    pauseTrans = Get("Pause");
    ClickAction::Bind(Get<Button>("Pause/bg/continueBtn"), {this, [this] { Hide(pauseTrans); }});
    ClickAction::Bind(Get<Button>("Pause/bg/backBtn"), {this, &PauseView::Leave});
    exitBtn->Show();
    Listen(CMD_SHOW_PAUSE, {this, &PauseView::ShowUI});
}

void PauseView::OnFrame()
{
    // A touch doesn't call the back button up while the panel is open or once the game is over.
    if (Input::IsTouched() && !pauseTrans->IsActive() && Data().gameState != GAME_OVER)
        exitBtn->Appear();
}

void PauseView::Leave()
{
    pauseTrans->Get<GamePause>()->Leave();
    Save().isPlayGuideTips = true;
    Data().ReturnToMap(ReturnType::Pause);
}

} // namespace Zelto::CardAlphabet
