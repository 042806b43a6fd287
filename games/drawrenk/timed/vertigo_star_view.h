#pragma once

#include "games/drawrenk/timed/timed_view.h"

namespace Zelto::DrawRENK {

/// "眩晕星好可怕": whoever the bear's new star touches goes round and round. The child draws the star, and then a
/// shield for 小白团, from which it bounces back to its inventor.
class VertigoStarView final : public TimedView
{
public:
    VertigoStarView() : TimedView({GameType::VertigoStar_1, "vertigostar", "draw2_bgm_sleep01"}) {}

private:
    Routine OnLoadSkeleton() override;
    void LoadSkeleFinish() override;

    Routine PlayStartPlot1() override;
    Routine TakePhotoComplete() override;
    Routine TheChase();
    Routine TheShield();

    /// A figure and the star that goes with it: two puppets that do everything together.
    struct Pair
    {
        Ref<Puppet> figure, star;

        void Enter(float x, float y, float scale, bool isTurned = false) const;
        void Leave() const { Hide(figure, star); }
        void Act(Name animation, bool loop = Once) const;
        void ActFrom(Name animation, float seconds) const;
        void ActThen(Name animation, Name thenLooping) const;
        void Run(float x, float seconds) const;
    };

    Ref<Object> bg1Trans; ///< The sky.
    Ref<Object> bg2Trans; ///< The hero's hill.
    Ref<Object> bg3Trans; ///< The pasture.
    Ref<Object> bg4Trans; ///< The star's flight.
    Pair bear, hero, runner;
    Ref<Puppet> dvrHeadSkele;
};

} // namespace Zelto::DrawRENK
