#pragma once

#include "games/kit/plots/plot_animations.h"

namespace Zelto {

/// Loads plots and changes figures' animations. Only a change with a transition needs the scene's `instance`.
class PlotAnimationController final : public Component
{
public:
    static inline Ref<PlotAnimationController> instance;

    /// Plot 1 to 9, filling the parent. It does not play yet.
    static Ref<PlotAnimations> Load(int plotId, Ref<Object> parent);
    /// Without skipping; `finishCallback` replaces the plot's other handlers.
    static void PlayAnimation(const Ref<PlotAnimations>& plot, int cunMinID, int thiefID, Action finishCallback);

    /// Unless forced, an animation that plays already goes on.
    static void ChangeAnimationState(const Ref<Puppet>& figure, std::string_view newState, bool isLoop,
                                     bool forcePlay = false);
    /// Plays the transition, and the new state so much later, whatever has been played meanwhile.
    void ChangeAnimationState(const Ref<Puppet>& figure, std::string newState, bool isLoop,
                              std::string_view transitionState, float transitionSeconds);

private:
    void OnCreated() override;
};

/// Plays the plot `pa`, and then destroys its own object. No shipped scene has it.
class PlotTest final : public Component
{
public:
    Ref<PlotAnimations> pa;
    FIELDS(pa)

private:
    void OnStarted() override;
};

} // namespace Zelto
