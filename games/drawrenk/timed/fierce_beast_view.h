#pragma once

#include "games/drawrenk/level/moving_background.h"
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "凶猛的野兽": the bear is after 小白团's hat. The child draws something to throw at him, and then the beast that
/// lives in the cave. It only wants to give its heart away; the bear flees up a tree, and gets one from the giraffe.
class FierceBeastView final : public TimedView
{
public:
    FierceBeastView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine TheThrow();
    Routine TheBeast();
    void MoveRoad(Vec2 direction, float speed);
    static void Run(Thing runner, float x, float seconds) { GlideX(runner, x, seconds).SetEase(Steadily); }
    // Off the picture late, and into it soon, so that somebody is always there.
    static void RunOff(Thing runner, float x, float seconds) { GlideX(runner, x, seconds).SetEase(Ease::InCubic); }
    static void RunIn(Thing runner, float x, float seconds) { GlideX(runner, x, seconds).SetEase(Ease::OutCubic); }

    Ref<Object> runBg1Trans; ///< The road from the side …
    Ref<Object> runBg2Trans; ///< … and from ahead.
    Ref<Object> bg1Trans;    ///< Behind what is thrown.
    Ref<Object> bg2Trans;    ///< The cave.
    Ref<Object> bg3Trans;    ///< The tree.
    Ref<Image> bg4ImgTrans;  ///< The flash.
    Ref<Puppet> bzkSSSkele, bzkCSkele;
    Ref<Puppet> bzkBSkele; ///< The hero at the cave, and the beast.
    Ref<Puppet> dvrCSkele, dvrBSkele, dvrRunSkele, dvrHeadSkele;

    MovingBackground road{MovingBackground::kLeft, 6144, 12288, 3000, true};
};

} // namespace Zelto::DrawRENK
