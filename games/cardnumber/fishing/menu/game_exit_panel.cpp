/*
 * Lets the player leave a level through a panel that asks for confirmation. Two flags guard the
 * buttons: isClickExit keeps the panel from being opened twice, and isCancel locks both answers
 * while it moves or after one was given. Confirm puts the panel away and ends the level; Cancel
 * resumes the game and closes the panel.
 */
#include "games/cardnumber/fishing/menu/game_exit_panel.h"

#include "engine/input/input.h"
#include "engine/widgets/button.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/kit/pause/game_pause.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kExitStepSeconds = 0.2f;

} // namespace

COMPONENT(GameExitPanel);

void GameExitPanel::OnCreated()
{
    exitBtn->Get<Button>()->onClick.Add({this, &GameExitPanel::ShowPanel});
    confirmBtn->Get<Button>()->onClick.Add({this, &GameExitPanel::Confirm});
    cancelBtn->Get<Button>()->onClick.Add({this, &GameExitPanel::Cancel});
}

void GameExitPanel::OnShown()
{
    isClickExit = false;
}

void GameExitPanel::OnFrame()
{
    // A touch brings the exit button back, but not over the open panel or the results.
    if (!Input::IsTouched() || exitPanel->IsActive() || GameNumber::instance->resultUI->IsActive())
        return;
    exitBtn->Appear();
    exitBtn->ShowImmediately();
}

void GameExitPanel::ShowPanel()
{
    if (std::exchange(isClickExit, true))
        return;
    // Locks both answers until the bounce-in is complete; its callback unlocks them.
    isCancel = true;
    exitBtn->SetActive(false);
    Show(exitPanel);
    Voice("Au_Card_IP1_15");
    confirmBtn->SetScale(0);
    cancelBtn->SetScale(0);
    BounceIn(exitPanel, kExitStepSeconds)
        .Append(TweenScale(confirmBtn, 1, kExitStepSeconds))
        .Join(TweenScale(cancelBtn, 1, kExitStepSeconds))
        .OnComplete({this, [this] { isCancel = false; }})
        .InRealTime();
}

void GameExitPanel::Confirm()
{
    if (isCancel)
        return;
    Hide();
    GameNumber::instance->isQuickEnd = false;
    RemoveHockEffects();
    GameNumber::instance->EndLevel("fish_ingame_back");
}

void GameExitPanel::Cancel()
{
    // Locks Confirm too, so the level cannot be ended while the panel is closing.
    if (std::exchange(isCancel, true))
        return;
    // If GoOn returns false, the request is made anew once the cards have been looked at.
    if (!exitPanel->Get<GamePause>()->GoOn()) {
        StopVoice(); // What was said last may have been done, also in the pause.
        Start(CardService::AfterLook([] {
            if (CardServiceNumber::instance->IsWaitingForCards()) // Else it shows what was laid in the pause.
                GameNumber::instance->AskAgain();
        }));
    }
    // The exit button's guard is lifted only after these 0.4 s, together with hiding the panel.
    BounceOut(exitPanel, 2 * kExitStepSeconds)
        .OnComplete({this,
                     [this] {
                         isClickExit = false;
                         exitPanel->SetActive(false);
                     }})
        .InRealTime();
}

void GameExitPanel::Hide()
{
    exitPanel->Get<GamePause>()->Leave();
    isCancel = true;
    // Needs the qualified name, since this class's own Hide() would be found first.
    FishingWords::Hide(exitPanel, exitBtn);
}

void GameExitPanel::RemoveHockEffects()
{
    // The list is emptied before the loop, so a second call finds nothing to destroy; effects that
    // are already gone are skipped.
    for (const Ref<Object>& effect : std::exchange(hockEffectList, {}))
        if (effect)
            effect->Destroy();
}

} // namespace Zelto::Card::Number
