#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/moving_background.h"

namespace Zelto::DrawRENK {

/// "碧波山谷追逐战": the bear is after a basket of fruit. The child draws shoes, and he gets skates; a car, and he gets
/// a rocket; and then a tree. The running hero is played by the IPView.
class MvpDrawRENKGameView final : public ChainedView
{
public:
    MvpDrawRENKGameView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;
    Routine PlayStartPlot4() override;

    void PauseRunScene();
    void ResumRunScene() const;
    /// Streaks in place of the valley, across or upwards.
    void ShowStrip(bool isUpright) const;
    void ShowValley() const;
    void PutHero(float x) const { Put(bzkCSkele, x, bzkCSkele->object().LocalPosition().y); }

    /// From the front of a long car to the end of the bear's rocket.
    static constexpr Shot kChase{75, -620, 1200, 1900};
    /// The size of the bear beside the car, which leaves room before the basket. The hero has it in `chased`.
    static constexpr float kBesideCar = 0.8f;

    Ref<Object> bgATrans, bgBTrans, runBg;
    Ref<Image> blackShadowTrans;
    Ref<Puppet> bzkSSSkele, bzkZSkele, bzkCSkele; ///< The hero at ease, answering, and running.
    Ref<Puppet> dvrZSkele, ipSkeletonGraphic;     ///< The bear talking, and running.
    Ref<Puppet> tree, dvrBSkele;                  ///< The tree in the air, and with the bear on the ground.
    MovingBackground valley{MovingBackground::kRight, 8192, 16384};
    bool isCameraSwitchReset = false, isBgAEnlarge = false;
};

} // namespace Zelto::DrawRENK
