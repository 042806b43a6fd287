#pragma once

#include "engine/widgets/button.h"
#include "games/animalmath/kit/settlement_dialog.h"

namespace AnimalMath {

/// The way out of the addition scene before its question is answered: the pause dialog, the settlement, the map.
class AnimalMathPlusResult final : public Component, private ZooWords
{
public:
    static inline Ref<AnimalMathPlusResult> instance;

    Ref<Button> returnBtn;
    Ref<Object> pauseDialog;
    Ref<SettlementDialog> resultDialog;
    FIELDS(returnBtn, pauseDialog, resultDialog)

    void ShowCloseDialog();

private:
    void OnCreated() override { instance = this; }
    void OnStarted() override;
    void OnClickContinueBtn();
    void OnClickYesBtn();
};

} // namespace AnimalMath
