#pragma once

#include "games/drawrenk/level/ensemble.h"
#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "眩晕星好可怕": whoever the bear's new star touches goes round and round. The child draws the star, and then a
/// shield for 小白团, from which it bounces back to its inventor.
class VertigoStarView final : public TimedView
{
public:
    VertigoStarView();

private:
    /// The bear on his saucer, and what floats beside his head.
    static constexpr Shot kPilot{10, 210, 465, 953};

    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine TheChase();
    Routine TheShield();

    Ref<Object> bg1Trans;              ///< The sky.
    Ref<Object> bg2Trans;              ///< The hero's hill.
    Ref<Object> bg3Trans;              ///< The pasture.
    Ref<Object> bg4Trans;              ///< The star's flight.
    Ref<Puppet> dvrSSSkele, bzqHSkele; ///< The bear, and the star in his hand.
    Ref<Puppet> bzkSSSkele, bzqSkele;  ///< The hero, and the star beside him …
    Ref<Puppet> bzkCSkele, bzqXCSkele; ///< … and both running.
    Ref<Puppet> dvrHeadSkele;
    Ref<Puppet> haySkele;        ///< Where he lands.
    Ensemble bear, hero, runner; ///< Each with his star.
};

} // namespace Zelto::DrawRENK
