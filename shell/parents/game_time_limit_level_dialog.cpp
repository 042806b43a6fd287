/*
 * Lets a parent pick one of four daily limits. A tap writes the level into the save at once and
 * slides the indicator to its button, so closing has nothing left to confirm and only flushes the
 * save.
 */
#include "shell/parents/game_time_limit_level_dialog.h"

#include "engine/motion/tween.h"
#include "shell/kit/click_action.h"

namespace Zelto {
namespace {

constexpr float kIndicatorSeconds = 0.1f;

} // namespace

COMPONENT(GameTimeLimitLevelDialog);

void GameTimeLimitLevelDialog::OnCreated()
{
    using enum TimeLimitLevel;
    mDialog = Get<InertiaDialog>("Dialog");
    for (const TimeLimitLevel level : {SHORT, Medium, LONG, UNLIMITED})
        ClickAction::Bind(ButtonOf(level)->Get<Button>(), {this, [this, level] { Choose(level); }});
    // Button_1 closes the dialog; Button1, without the underscore, is a level.
    ClickAction::Bind(Get<Button>("Dialog/Button_1"), {this, &GameTimeLimitLevelDialog::Close});
    // Zero seconds, so that the indicator starts at the saved level without a visible slide.
    MoveIndicator(GlobalGameSave::Read()->GetTimeLimitLevel(), 0);
}

Ref<Object> GameTimeLimitLevelDialog::ButtonOf(TimeLimitLevel level) const
{
    // Levels count from 0 and buttons from 1: the level with value 2 has Button3.
    return Get(fmt::format("Dialog/Button{}", int(level) + 1));
}

void GameTimeLimitLevelDialog::MoveIndicator(TimeLimitLevel level, float seconds)
{
    TweenLocalX(Get("Dialog/Indicator"), ButtonOf(level)->LocalPosition().x, seconds);
}

void GameTimeLimitLevelDialog::Choose(TimeLimitLevel level)
{
    GlobalGameSave::Read()->SetTimeLimitLevel(level);
    MoveIndicator(level, kIndicatorSeconds);
}

void GameTimeLimitLevelDialog::Close()
{
    // First, so that a write that fails does not keep the parent in the dialog.
    mDialog->Dismiss({this, [this] { SetActive(false); }});
    PlayerSaveDataManager::GetInstance().Flush(true);
}

} // namespace Zelto
