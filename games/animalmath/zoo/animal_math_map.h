#pragma once

#include "engine/widgets/toggle.h"
#include "games/animalmath/zoo/zoo_scene.h"

namespace AnimalMath {

/// The valley with its three areas, where the series begins.
class AnimalMathMap final : public ZooScene
{
    // The way in and on: animal_math_map.cpp.
    void OnCreated() override;
    void OnStarted() override;
    Routine InitTitle();
    void CheckResources();
    Routine LoadMap();
    Routine TitleEnd();
    void Init();
    void EnterArea(Area area);
    void OnClickRainforest();
    void OnClickLockedArea(Area area);
    void OnClickMap1ReturnBtn();
    void OnClickTestBtn();
    static void GoHome();

    // Locks, and the keeper's welcome: map_guide.cpp.
    Ref<Image> CoverOf(Area area) const;
    /// Covers the areas that are closed, or whose opening is still to be shown.
    void InitMap();
    /// The same, and shows those openings.
    void InitLockMap();
    Routine PlayUnlockAnimation(Area area);
    void PlayMapGuide();
    Routine PlayIpDialog1();
    Routine PlayIpDialog2();
    Routine SayLinesUpTo(int last);
    void RaiseKeeper();
    Tween LowerKeeper();
    void OnClickNext();

    // The parents' settings: map_settings.cpp.
    void BindSettings();
    void OnClickTip(std::string_view button, Action action);
    void LoadGameLevel();
    void OnClickLevelBtn();
    void InitTips();
    void SayTip1();
    void OnClickTip1Sound();
    void OnClickTip1Confirm();
    void TurnTip2To(GameLevel level);
    Tween SlideTip2To(GameLevel level);
    void OnClickTip2Confirm(GameLevel level);
    void OnClickTip3Confirm();
    Routine ChangeTip(std::string from, float belowY, std::string to, std::string voice);
    Routine ConfirmTips();
    void OnClickConfirmBtn();
    void SettingsBack();
    void ApplyLevel();
    void ShowToggles();
    void ShowQuickChoice(bool isShown);
    void CloseSettings();

    GameLevel _selectLevel = GameLevel::Feeding; ///< Chosen in the settings, and not yet applied.
    GameLevel _lastLevel = GameLevel::Feeding;   ///< In force.
    int dialogTxtIndex = 0;
    TaskHandle mDialog, mTipChange;
    std::array<TaskHandle, kAreaCount> mOpenings;
    Ref<Object> mSettings, mMap, mGuider;
};

} // namespace AnimalMath
