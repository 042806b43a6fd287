#pragma once

#include "games/drawrenk/level/thinking.h"
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "清洁机器人": the park is full of litter. The child draws a robot, and then its broom; it cleans up everything, and
/// puts the last ball of fluff into the bin too.
class CleanRobotView final : public TimedView
{
public:
    CleanRobotView();

private:
    /// The hero and his bin, and from the sweeping on, robot, bin and what flies.
    static constexpr Shot kTired{25, -330, 1220, 1500}, kBinAndRobot{0, -330, 1200, 1500},
        kFarOut{-1200, -330, 1200, 1500}, kHomeAgain{-165, -330, 1200, 1500}, kBinned{-158, -330, 1110, 1500};

    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine FirstPage();
    Routine SecondPage();

    Ref<Thinking> thinkBgTrans;
    Ref<Object> robotBgTrans; ///< The workshop.
    Ref<Puppet> bzkSSSkele;   ///< The hero with robot, litter and bin.
};

} // namespace Zelto::DrawRENK
