#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/moving_background.h"

namespace Zelto::DrawRENK {

/// "勇敢的摘星之绒球": 小白团 wants to pick a star. The child draws the star, something to bounce on, and, when he has
/// missed, something to float down with. A bird pecks that; after the crash he sees all the stars he could wish for.
class PickStarView final : public ChainedView
{
public:
    PickStarView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;
    Routine PlayStartPlot4() override;
    Routine Bounces();
    Routine Floating();

    /// The stars that rush past him, in place of those that stand still.
    void StarVisible(bool isVisible) const;
    /// What he hangs on slows his fall, as long as it holds.
    void FallFast(bool isFast);
    void PauseRunScene();
    void ResumRunScene() const;

    Ref<Object> bg;
    Ref<Puppet> hxSkele;    ///< The star.
    Ref<Puppet> bzkSSSkele; ///< The hero on the ground …
    Ref<Puppet> bzkZSkele;  ///< … and in the air.
    Ref<Puppet> yan;        ///< The dust of his landing.
    MovingBackground sky{MovingBackground::kUp, 546, 1092};
};

} // namespace Zelto::DrawRENK
