#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/thinking.h"

namespace Zelto::DrawRENK {

/// "秘密武器是蜜蜂": the bear has stolen the honey again. The child draws a pot of it as a bait, which ends up stuck on
/// his head, and then the bees that chase him into the river.
class SecretWeaponView final : public ChainedView
{
public:
    SecretWeaponView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;
    Routine Flight();

    /// The bees go also to the swarms that follow the bear.
    void ChangeSkin(const std::string& image, int skin) override;
    /// The foot of the tree, under the open cupboard.
    void ShowOpenCupboard(float x, float y, float scale) const;
    static void HideDoors(const Ref<Object>& view);
    static void MoveUnder(Prop figure, const Ref<Object>& parent, int place = 0);

    Ref<Object> bg, bg1, bg2, bg2Back, bg2Front, bg3, bg4, bg5; ///< The garden, the tree twice, and three of the chase.
    Ref<Object> runBg;
    Ref<Thinking> thinkBgTrans;
    Ref<Image> peng;
    Ref<Puppet> bzkZSkele;
    Ref<Puppet> mfSkele;              ///< The bees.
    Ref<Puppet> dvrZSkele, dvrCSkele; ///< The bear from the front, and running.
    Ref<Puppet> dvrGSkele;            ///< His double, held still where it shows only the pot.
};

} // namespace Zelto::DrawRENK
