#include "games/cardnumber/fishing/menu/game_exit_panel.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/card_service_number.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kExitStepSeconds = 0.2f;

} // namespace

COMPONENT(GameExitPanel);

void GameExitPanel::OnCreated()
{
    exitPanel->SetActive(false);
    AddOnClickListener(exitBtn->object(), {this, &GameExitPanel::ShowPanel});
    AddOnClickListener(confirmBtn, {this, &GameExitPanel::Confirm});
    AddOnClickListener(cancelBtn, {this, &GameExitPanel::Cancel});
}

void GameExitPanel::OnShown()
{
    Clock::SetTimeScale(1);
    isClickExit = false;
}

void GameExitPanel::OnDestroyed()
{
    Clock::SetTimeScale(1);
}

void GameExitPanel::OnFrame()
{
    const bool isTouched = !Input::Touches().empty() || Input::IsMouseHeld();
    if (!isTouched || exitPanel->IsActive() || GameNumber::instance->resultUI->IsActive())
        return;
    exitBtn->Appear();
    exitBtn->ShowImmediately();
}

void GameExitPanel::ShowPanel()
{
    if (std::exchange(isClickExit, true))
        return;
    isCancel = true;
    exitBtn->SetActive(false);
    GameNumber::instance->isPressBackBtn = true;
    CardServiceNumber::instance->SetTutorialTipVoiceOff();
    Voice("Au_Card_IP1_15");

    Show(exitPanel);
    confirmBtn->SetScale(0);
    cancelBtn->SetScale(0);
    BounceIn(exitPanel, kExitStepSeconds)
        .Append(TweenScale(confirmBtn, 1, kExitStepSeconds))
        .Join(TweenScale(cancelBtn, 1, kExitStepSeconds))
        .OnComplete({this, [this] {
                         isCancel = false;
                         Clock::SetTimeScale(0);
                     }});
}

void GameExitPanel::Confirm()
{
    if (isCancel)
        return;
    Hide();
    GameNumber::instance->isQuickEnd = GameNumber::instance->isPressBackBtn = false;
    RemoveHockEffects();
    GameNumber::instance->EndLevel("fish_ingame_back");
}

void GameExitPanel::Cancel()
{
    if (std::exchange(isCancel, true))
        return;
    Clock::SetTimeScale(1);
    BounceOut(exitPanel, 2 * kExitStepSeconds).OnComplete({this, [this] {
                                                               isClickExit = false;
                                                               exitPanel->SetActive(false);
                                                               GameNumber::instance->isPressBackBtn = false;
                                                           }});
}

void GameExitPanel::Hide()
{
    Clock::SetTimeScale(1);
    isCancel = true;
    FishingWords::Hide(exitPanel, exitBtn);
}

void GameExitPanel::RemoveHockEffects()
{
    for (const Ref<Object>& effect : std::exchange(hockEffectList, {}))
        if (effect)
            effect->Destroy();
}

} // namespace Zelto::Card::Number
