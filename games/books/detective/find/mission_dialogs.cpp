/*
 * Raises a board, shows a score or a picture on it and then offers the button that ends the
 * dialog. Each Show activates the object and starts a routine, which waits for the board to move
 * in, presents its content and calls OfferButton last, so the button is bound only once everything
 * has been shown.
 */
#include "games/books/detective/find/mission_dialogs.h"

#include "engine/ui/text.h"
#include "shell/kit/click_action.h"

namespace Zelto::TOLV {

COMPONENT(MissionAccomplished2UIController);
COMPONENT(MissionAccomplished3UIController);

void MissionBoard::OfferButton(Action doneCallback)
{
    const auto close = [this, doneCallback] {
        doneCallback();
        SetActive(false);
    };
    ClickAction::Bind(Get<Button>("BG/Button_1"), {this, close});
    Get("BG/Button_1")->SetActive(true);
}

void MissionAccomplished2UIController::Show(int score, Action doneCallback)
{
    SetActive(true);
    Start(Count(score, std::move(doneCallback)));
}

Routine MissionAccomplished2UIController::Count(int score, Action doneCallback)
{
    co_await BackgroundMove(Get("BG"));
    PlayMinorEffectAudio("Au_#19");
    // The tween hands over fractions and int() cuts them off: on the way to 20, a value of 12.9 is
    // written as 12.
    const auto write = [this](float value) { Get<Text>("BG/DialogAnim/Score")->text = std::to_string(int(value)); };
    const Tween counting = TweenValue(0, score, 1.5f, {this, write});
    co_await counting;
    OfferButton(doneCallback);
}

void MissionAccomplished3UIController::Show(SpritePtr img, Action doneCallback)
{
    SetActive(true);
    Start(Present(std::move(img), std::move(doneCallback)));
}

Routine MissionAccomplished3UIController::Present(SpritePtr img, Action doneCallback)
{
    co_await BackgroundMove(Get("BG"));
    PlayDubAudioFromResource("Au_2_n");
    Get<Image>("BG/Picture")->SetLoaded(img);
    Get("BG/Picture")->SetActive(true);
    co_await Seconds(1.5);
    OfferButton(doneCallback);
}

} // namespace Zelto::TOLV
