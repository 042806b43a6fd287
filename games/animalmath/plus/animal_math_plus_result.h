#pragma once

#include "engine/widgets/button.h"
#include "games/animalmath/kit/settlement_dialog.h"

namespace AnimalMath {

/// The way out of the addition scene before its question is answered: the pause dialog, the settlement, the map.
class AnimalMathPlusResult final : public Component, private ZooWords
{
public:
    Ref<Button> returnBtn;
    Ref<Object> pauseDialog;
    Ref<SettlementDialog> resultDialog;
    FIELDS(returnBtn, pauseDialog, resultDialog)

private:
    void OnStarted() override;
    void ShowCloseDialog();
    void OnClickContinueBtn();
    void OnClickYesBtn();
};

} // namespace AnimalMath
