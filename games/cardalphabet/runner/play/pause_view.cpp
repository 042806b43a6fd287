#include "games/cardalphabet/runner/play/pause_view.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "shell/kit/click_action.h"

namespace Zelto::CardAlphabet {

COMPONENT(PauseView);

void PauseView::OnStarted()
{
    pauseTrans = Get("Pause");
    ClickAction::Bind(Get<Button>("Pause/bg/continueBtn"), {this, &PauseView::Continue});
    ClickAction::Bind(Get<Button>("Pause/bg/backBtn"), {this, &PauseView::Leave});
    exitBtn->Show();
    Listen(CMD_SHOW_PAUSE, {this, &PauseView::ShowUI});
}

void PauseView::OnFrame()
{
    if (!Input::Touches().empty() && !pauseTrans->IsActive() && Data().gameState != GAME_OVER)
        exitBtn->Appear();
}

/// However the scene ends, time goes on.
void PauseView::OnDestroyed()
{
    Clock::SetTimeScale(1);
}

void PauseView::Continue()
{
    Clock::SetTimeScale(1);
    Hide(pauseTrans);
}

void PauseView::Leave()
{
    Clock::SetTimeScale(1);
    Save().isPlayGuideTips = true;
    Data().ReturnToMap(ReturnType::Pause);
}

} // namespace Zelto::CardAlphabet
