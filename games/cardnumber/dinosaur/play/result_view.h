#pragma once

#include "engine/ui/image.h"
#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// After a rescue: the dinosaur on its pedestal and, after a mode's first levels, the ice that the next one brings.
class ResultView final : public Actor
{
    void OnCreated() override;
    void OnStarted() override;

    void ShowMask(const EventArgument& position);
    Routine ShowSettlementData();
    Routine ShowPropPopup(int nextLevel);
    Routine ShowLight();
    void BtnExpand();

    Ref<Object> resultViewTrans;
    Ref<Image> shadowImg;
};

} // namespace Zelto::CardNumber
