#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// Asks whether to go on or back to the map. The level goes on beneath it.
class PauseView final : public Actor
{
    void OnCreated() override
    {
        OnClick("Pause/bg/continueBtn", {this, &PauseView::HideUI});
        OnClick("Pause/bg/backBtn", OnClickBack);
    }

    void OnStarted() override { Listen(CMD_SHOW_PAUSE, &PauseView::ShowUI); }
    void ShowUI() { Show(Get("Pause")); }
    void HideUI() { Hide(Get("Pause")); }

    static void OnClickBack()
    {
        // So that nothing more is said in what is left of this frame.
        Send(CMD_STOP_RESULTAUDIO);
        Send(CMD_TIPSUI_HIDE);
        AudioManager::GetInstance()->StopMajorEffectAudio();
        StopVoice();
        KillAllTweens();
        ReturnToMap();
    }
};

COMPONENT(PauseView);

} // namespace Zelto::CardNumber
