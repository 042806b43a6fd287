#pragma once

#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// Three pages in which the kind of arithmetic is chosen. There is no way out but through them.
class SettingView final : public Actor
{
    void OnCreated() override;
    void OnStarted() override;

    void PresetMode();
    void ShowSettingUI();
    Routine LeafThrough();
    Routine ShowPage(int number);

    int mLastGameMode = 0; ///< As it was stored, which need not be a mode.
    GameMode mCurGameMode = GAME_MODE_ADD_20;
    TaskHandle mLeafing;
};

} // namespace Zelto::CardNumber
