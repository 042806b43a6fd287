#pragma once

#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "脚底滑溜溜": the bear is after 小白团's fruit, and never looks where he treads. The child draws a slippery fruit
/// for his path, and then something more slippery still, which takes him into the bath.
class SoleSlipperyView final : public TimedView
{
public:
    SoleSlipperyView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine FirstSlip();
    Routine SecondSlip();
    /// Passes from right to left, as fast as the bear slides on the fruit.
    static void SlideBy(Prop thing, float from, float seconds);

    Ref<Object> bg1Trans; ///< The orchard.
    Ref<Object> bg2Trans; ///< The lane.
    Ref<Object> bg3Trans; ///< Behind the bear's roar.
    Ref<Object> bg4Trans; ///< The slope.
    Ref<Object> bg5Trans; ///< The washing green.
    Ref<Object> bg6Trans; ///< Behind his flight.
    Ref<Object> bg7Trans; ///< Where he lands.
    Ref<Puppet> bzkZSkele, dvrZSkele;
    Ref<Puppet> dvrCSkele;       ///< The bear, running on the spot.
    Ref<Puppet> dvrBQBSkele;     ///< What lands on his head.
    Ref<Object> dvrHeadTrans;    ///< The hero's thought of him.
    bool isScreenExpand = false; ///< `bgTrans` follows him down.
};

} // namespace Zelto::DrawRENK
