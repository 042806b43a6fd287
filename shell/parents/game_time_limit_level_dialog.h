#pragma once

#include "foundation/saves/global_game_save.h"
#include "shell/kit/inertia_dialog.h"

namespace Zelto {

/// Where a parent chooses the daily limit. Its template is App/Pages/GameTimeLimitLevelDialog.
class GameTimeLimitLevelDialog final : public Behaviour
{
private:
    void OnCreated() override;
    void OnShown() override { mDialog->Show(); }

    Ref<Object> ButtonOf(TimeLimitLevel level) const;
    void MoveIndicator(TimeLimitLevel level, float seconds);
    void Choose(TimeLimitLevel level);
    void Close();

    Ref<InertiaDialog> mDialog;
};

} // namespace Zelto
