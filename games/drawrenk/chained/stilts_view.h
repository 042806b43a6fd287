#pragma once

#include "games/drawrenk/chained/chained_view.h"

namespace Zelto::DrawRENK {

/// "黑爪熊的伸缩高跷": the peaches hang too high. The child draws a piece of a stilt, which slides out ever longer.
/// Nothing can stop the bear, but a snail; the stilts throw him off, and straight into the peach tree.
class StiltsView final : public ChainedView
{
public:
    StiltsView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;

    Ref<Object> bg1, bg2, bg3, bg4, bg5, bg6, runStar;
    Ref<Puppet> dvrZSkele, gqqq;  ///< The bear from close by, and from afar.
    Ref<Puppet> dvrCSkele, gq_hc; ///< From the side, and his stilts there.
    Ref<Puppet> gq;               ///< The snail.
    Ref<Puppet> xx;               ///< Stars that fly by.
};

} // namespace Zelto::DrawRENK
