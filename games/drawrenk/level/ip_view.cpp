/*
 * Drives the hero's puppet by events. CMD_INITIAL_FINISH comes first: it finds the puppet and sets
 * it idling, and the handlers for state, walk, pause and resume use that puppet without a check. A
 * state event is looked up in kHeroStates and starts the animation found there. A walk moves the
 * puppet but does not choose an animation, so the sender asks for a running state separately.
 */
#include "games/drawrenk/level/ip_view.h"

#include "engine/motion/tween.h"

namespace Zelto::DrawRENK {
namespace {

// The same for every distance, so a longer way is covered faster: 400 units go at 200 a second on
// average.
constexpr float kHeroWalkSeconds = 2;

// One row of the table that turns a state's code into an animation, and tells whether it repeats.
struct HeroState
{
    IPView::State code;
    const char* animation;
    bool loops;
};
// Searched by code, so the order of the rows is free. A state added to IPView::State needs a row
// here, or its event has no effect.
constexpr HeroState kHeroStates[] = {
    {IPView::Idle1, "idle_1", true},
    {IPView::Idle2, "idle_2", true},
    {IPView::Idle3, "idle_3", true},
    {IPView::Speak1, "speak_1", true},
    {IPView::In1, "in_1", false},
    {IPView::In2, "in_2", false},
    {IPView::Run1, "run_1", true},
    {IPView::Run4, "run_4", true},
    {IPView::Run5, "run_5", false},
    {IPView::Happy, "happy", false},
    {IPView::HappyIdle, "happy_idle", true},
    {IPView::Run2, "run_2", true},
    {IPView::Qqq, "qqq", true},
    {IPView::Run3, "run_3", true},
};

} // namespace

using Draw::EventManager;

COMPONENT(IPView);

// The bus drops the handlers when the view is destroyed.

void IPView::OnCreated()
{
    // Subscribed on creation, earlier than the others, because this event supplies the puppet they
    // work on.
    EventManager::AddListener(InternalEvt::CMD_INITIAL_FINISH, {this, &IPView::OnLoadSkeleton});
}

void IPView::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_IP_CHANGE_STATE, {this, &IPView::OnChangeIp});
    EventManager::AddListener(InternalEvt::CMD_IP_WALK, {this, &IPView::OnIpWalk});
    EventManager::AddListener(InternalEvt::CMD_IP_PAUSE, {this, &IPView::PauseIpAni});
    EventManager::AddListener(InternalEvt::CMD_IP_RESUM, {this, &IPView::ResumIpAni});
}

void IPView::OnLoadSkeleton(const EventArgument&)
{
    ipSkeletonGraphic = Get<Puppet>("bzk");
    InitData();
}

void IPView::OnChangeIp(const EventArgument& codes)
{
    // Only the first of the two numbers is used. For {7, 0} the hero loops "run_1"; a code without
    // a row leaves the present animation running.
    for (const HeroState& state : kHeroStates)
        if (state.code == ArgumentAs<std::array<int, 2>>(codes).front())
            ipSkeletonGraphic->Play(state.animation, state.loops);
}

void IPView::OnIpWalk(const EventArgument& place)
{
    const auto [x, y] = ArgumentAs<Vec2>(place);
    // The place is local to the hero's parent, and z ends at 0.
    TweenLocalPosition(ipSkeletonGraphic->object(), {x, y, 0}, kHeroWalkSeconds);
}

} // namespace Zelto::DrawRENK
