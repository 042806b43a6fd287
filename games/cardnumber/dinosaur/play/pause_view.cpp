#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_view.h"
#include "games/cardnumber/dinosaur/play/object_view.h"
#include "games/cardnumber/dinosaur/play/tips_view.h"
#include "games/kit/pause/game_pause.h"

namespace Zelto::CardNumber {

/// Asks whether to go on or back to the map.
class PauseView final : public Actor
{
    void OnCreated() override
    {
        OnClick("Pause/bg/continueBtn", {this, &PauseView::HideUI});
        OnClick("Pause/bg/backBtn", {this, &PauseView::OnClickBack});
    }

    void OnStarted() override { Listen(CMD_SHOW_PAUSE, &PauseView::ShowUI); }
    void ShowUI() { Show(Get("Pause")); }
    void HideUI()
    {
        const Ref<NumberGameView> view = Get<NumberGameView>("../NumberGameView");
        const Ref<TipsView> tips = view->Get<TipsView>("Game/TipsView");
        // A question that was cut begins anew, and not at the word that was cut.
        if (view->IsAsking() && tips->IsSayingQuestion()) {
            Get<GamePause>("Pause")->Leave();
            tips->StopQuestion();
        }
        if (view->IsCorrecting()) { // What was wrong may have gone in the pause: the question is asked instead.
            Get<GamePause>("Pause")->Leave();
            Send(CMD_STOP_RESULTAUDIO);
        }
        const bool isSpeaking = Get<GamePause>("Pause")->GoOn();
        Hide(Get("Pause"));
        if (isSpeaking)
            return;
        StopVoice(); // What was said last may be of a question that has been answered.
        const bool isToldAnyway = tips->IsSayingQuestion() || tips->IsAboutToTeach() ||
                                  view->Get<ObjectView>("Game/ObstaclePanel")->IsHintDue();
        if (view->IsAsking() && !isToldAnyway)
            Send(CMD_AUDIOTIPS_SHOW, EndLineCtrl::instance->answerNumber);
    }

    void OnClickBack()
    {
        Get<GamePause>("Pause")->Leave();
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
