#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/ensemble.h"

namespace Zelto::DrawRENK {

/// "小白团的无敌拳套": the child draws boxing gloves, and 小白团 knocks the punching bag onto the bear. The child draws
/// something big for the bear to throw, and it comes straight back.
class GlovesView final : public ChainedView
{
public:
    GlovesView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;
    void OnFrame() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;

    Ref<Object> bg1, bg2, bg3;
    Ref<Object> runYellow, runBgPurple, runBgBlue, runBgHit;
    Ref<Puppet> bzkZSkele, qt, glove; ///< The hero from the front, his gloves, and those by themselves.
    Ref<Puppet> dvrZSkele, dvr_tx;    ///< The bear from the front, and his head.
    Ref<Puppet> bzkCSkele, dvrCSkele; ///< Both from the side …
    Ref<Puppet> stone_bzk, stone_dvr; ///< … with what is thrown …
    Ref<Puppet> stone;                ///< … and that on its way.
    Ensemble boxer;                   ///< The hero with his gloves.
    bool isScreenRotate = false;
};

} // namespace Zelto::DrawRENK
