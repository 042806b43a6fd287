#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/moving_background.h"

namespace Zelto::DrawRENK {

/// "神奇的星月之旅": the child draws a rocket that takes 小白团 to the moon, where the bear will not let him play. But
/// on the moon even a bear is light: the child draws something that makes wind, and he is left hanging on a star.
class MoonView final : public ChainedView
{
public:
    MoonView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;

    Ref<Object> bg, bg2, bg3;                     ///< All of the scenery; the beach; the moon.
    Ref<Puppet> bzkSSSkele, bzkCSkele, bzkZSkele; ///< The hero on the beach, with rocket or fan, and from close by.
    Ref<Puppet> dvrZSkele, dvrCSkele;             ///< The bear from close by, and in the wind.
    MovingBackground stars{MovingBackground::kLeft, 4096, 8192};
};

} // namespace Zelto::DrawRENK
