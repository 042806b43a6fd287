#pragma once

#include "games/cardnumber/fishing/data/fishing_words.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::Card::Number {

/// Pauses a level, and asks whether to end it with what has been caught. It lies on the play field, so each level
/// shows it anew.
class GameExitPanel final : public FishingPart<GameExitPanel>
{
public:
    Ref<Object> exitPanel, confirmBtn, cancelBtn;
    Ref<GameNaviBackButton> exitBtn;
    FIELDS(exitPanel, confirmBtn, cancelBtn, exitBtn)

    /// The ripples at the hook, one for each fish on its way.
    std::vector<Ref<Object>> hockEffectList;

    void ShowPanel();
    void Confirm();
    void Cancel();
    void Hide();
    void RemoveHockEffects();

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;

    bool isCancel = true; ///< Neither button counts: the panel is not, or not yet, all there.
    bool isClickExit = false;
};

} // namespace Zelto::Card::Number
