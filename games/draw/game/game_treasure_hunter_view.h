#pragma once

#include "games/draw/view/two_page_view.h"

namespace Zelto::Draw {

/// "宝藏探险家": the child's shovel digs up a chest, and the child's key opens it.
class GameTreasureHunterView final : public TwoPageView
{
public:
    GameTreasureHunterView();

    void Init() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    Routine PlayStartPlot() override;
    Routine TakePhotoComplete() override { return IsFirstPage() ? FirstStory() : SecondStory(); }
    Routine FirstStory();
    Routine SecondStory();

    void WalkOn() const;
    /// The stage is zoomed in by so much, with its middle at x: makes room for both the bear and the chest.
    void FitCloseUp(float x, float scale, Over time = Over(0)) const;

    Ref<Object> bgTrans, endTargetPos;
    Ref<Image> bg;
    Ref<Puppet> keyEffectSkele;
    bool isCameraSwitch = false, isStep1CameraSwitch = false;
};

} // namespace Zelto::Draw
