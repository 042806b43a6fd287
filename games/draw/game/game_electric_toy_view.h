#pragma once

#include "games/draw/view/story_view.h"

namespace Zelto::Draw {

/// "电动玩具": the bear has a remote control and nothing to steer, until the child's car loops the loop.
class GameElectricToyView final : public StoryView
{
public:
    GameElectricToyView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override;
    Routine SinkOntoToy();

    Panels bgImg;
    Ref<Object> endTargetPos;
    Ref<Puppet> carEffectSkele;
};

} // namespace Zelto::Draw
