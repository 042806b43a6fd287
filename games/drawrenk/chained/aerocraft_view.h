#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/moving_background.h"

namespace Zelto::DrawRENK {

/// "飞行器大作战": the bear wants to fly like the birds. The child draws his machine; he presses its red button, and
/// ends up as a bird after all, in a nest.
class AerocraftView final : public ChainedView
{
public:
    AerocraftView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine Flight();

    Ref<Object> bg1, bg2, bg3; ///< The workshop, the runway, the sky.
    Ref<Object> bg4, bg5;      ///< The tree, and the gusts.
    Ref<Object> tree;
    Ref<Puppet> nest; ///< Without the bear.
    Ref<Puppet> dvrSSSkele, dvrBSkele, dvrCSkele,
        dvrTxSkele; ///< The bear from the front, the back, the side; his head.
    MovingBackground sky{MovingBackground::kLeft, 4096, 8192};
};

} // namespace Zelto::DrawRENK
