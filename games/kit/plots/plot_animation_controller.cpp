/*
 * Copies a plot's template under a parent, starts it with a single end handler, and changes the
 * animations of figures. The timed change goes through the plain one twice, for the transition and
 * then for the new state.
 */
#include "games/kit/plots/plot_animation_controller.h"

#include "engine/scene/template.h"

namespace Zelto {
namespace {

constexpr char kPlotTemplates[] = "App/Prefabs/PlotAnimations/PlotAnimation";

} // namespace

COMPONENT(PlotAnimationController);
COMPONENT(PlotTest);

void PlotAnimationController::OnCreated()
{
    if (!instance)
        instance = this;
}

Ref<PlotAnimations> PlotAnimationController::Load(int plotId, Ref<Object> parent)
{
    // The number completes the path, so plot 3 is loaded from "PlotAnimation3".
    const Ref<Object> plot = Template::Load(kPlotTemplates + std::to_string(plotId))->Copy(parent);
    plot->SetActive(true);
    return plot->Get<PlotAnimations>();
}

void PlotAnimationController::PlayAnimation(const Ref<PlotAnimations>& plot, int cunMinID, int thiefID,
                                            Action finishCallback)
{
    // Without this, a plot that is played again would also call the callback of the time before.
    plot->playFinish.Clear();
    plot->playFinish.Add(std::move(finishCallback));
    plot->Play(cunMinID, thiefID, false);
}

void PlotAnimationController::ChangeAnimationState(const Ref<Puppet>& figure, std::string_view newState, bool isLoop,
                                                   bool forcePlay)
{
    // A figure that already plays the state is left alone even if `isLoop` differs.
    if (forcePlay || figure->Current() != newState)
        figure->Play(newState, isLoop);
}

void PlotAnimationController::ChangeAnimationState(const Ref<Puppet>& figure, std::string newState, bool isLoop,
                                                   std::string_view transitionState, float transitionSeconds)
{
    ChangeAnimationState(figure, transitionState, false);
    // The figure may be gone by then, and the lambda's own copy of `newState` outlives the
    // caller's text.
    After(transitionSeconds, [=] {
        if (figure)
            ChangeAnimationState(figure, newState, isLoop);
    });
}

void PlotTest::OnStarted()
{
    pa->playFinish.Add({this, [this] { object().Destroy(); }});
    pa->Play(6, 5, true);
}

} // namespace Zelto
