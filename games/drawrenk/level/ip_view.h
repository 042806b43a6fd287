/*
 * Declares the hero's view, its state codes and its event handlers. Pause and resume work through
 * the puppet's time scale, so the animation stops where it is and goes on from there.
 */
#pragma once

#include "engine/puppet/puppet.h"
#include "games/frame/drawing/draw_events.h"

namespace Zelto::DrawRENK {

/// Plays the hero, its child "bzk", by the codes of CMD_IP_CHANGE_STATE.
class IPView final : public Component
{
public:
    // Events carry these as plain numbers, counted up from 1 to 14 in this order. The order is not
    // that of the names: Run4 is 8, Run2 is 12. Inserting a state in the middle would shift the
    // codes after it.
    enum State
    {
        Idle1 = 1,
        Idle2,
        Idle3,
        Speak1,
        In1,
        In2,
        Run1,
        Run4,
        Run5,
        Happy,
        HappyIdle,
        Run2,
        Qqq,
        Run3
    };

private:
    void OnCreated() override;
    void OnStarted() override;

    void OnLoadSkeleton(const EventArgument&);
    void OnChangeIp(const EventArgument& codes);
    void OnIpWalk(const EventArgument& place);
    void PauseIpAni(const EventArgument&) { ipSkeletonGraphic->timeScale = 0; }
    void ResumIpAni(const EventArgument&) { ipSkeletonGraphic->timeScale = 1; }
    void InitData() { ipSkeletonGraphic->Loop("idle_1"); }

    // Empty until OnLoadSkeleton has run.
    Ref<Puppet> ipSkeletonGraphic;
};

} // namespace Zelto::DrawRENK
