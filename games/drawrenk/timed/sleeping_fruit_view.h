#pragma once

#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "森林里的昏睡果": the bear wants 小白团 asleep, and his picnic. The child draws the fruit that does it; a bird gets
/// it first, and snores on the cake. Then a bat, which sends it all back: "I am not sleepy at all," says the bear.
class SleepingFruitView final : public TimedView
{
public:
    SleepingFruitView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine TheBearThrows();
    Routine TheHeroBats();
    Routine OneMoreThrow();
    /// Shows the glade, slid to one of its three places.
    void Glade(float x) const;

    Ref<Object> bg1Trans;             ///< Under the fruit tree.
    Ref<Object> bg2Trans, bg2_1Trans; ///< The bear's ambush, behind and before him.
    Ref<Object> bg3Trans;             ///< Above the trees.
    Ref<Object> bg4Trans, bg4_1Trans; ///< The glade.
    Ref<Object> bg5Trans, bg5_1Trans; ///< The hero's hiding place.
    Ref<Puppet> bzkSSSkele, bzkBSkele;
    Ref<Puppet> bzkCSkele; ///< The rain of fruit, and the hero hiding from it.
    Ref<Puppet> dvrZSkele, dvrCSkele, dvrBSkele;
    Ref<Puppet> birdSkele;
    Ref<Puppet> hsgSkele; ///< The fruit that is batted back.
};

} // namespace Zelto::DrawRENK
