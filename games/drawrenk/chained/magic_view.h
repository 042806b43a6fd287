#pragma once

#include "games/drawrenk/chained/chained_view.h"
#include "games/drawrenk/level/ensemble.h"

namespace Zelto::DrawRENK {

/// "魔术变变变": the child draws what 小白团 conjures from. He promises a rabbit and gets a frog; then the child draws
/// something that flies, and it makes his hat disappear.
class MagicView final : public ChainedView
{
public:
    MagicView();

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine PlayStartPlot2() override;
    Routine PlayStartPlot3() override;

    void ChangeSkin(const std::string& image, int skin) override { Dress(bzkZSkele, image, skin); }
    void Wide() const;
    void Close() const;
    static void Pop();

    Ref<Object> bg, bg1;
    Ref<Puppet> bzkZSkele;
    Ensemble guanzhongSkele; ///< The audience.
};

} // namespace Zelto::DrawRENK
