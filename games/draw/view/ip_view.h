#pragma once

#include "games/frame/drawing/drawing_words.h"

namespace Zelto::Draw {

/// The mascot of a drawing level. It makes the figure as its child, and is driven only over the bus.
class IPView final : public Component, private DrawingWords
{
private:
    void OnCreated() override;
    void OnStarted() override;

    void OnLoadSkeleton(const EventArgument&);
    void OnChangeState(const EventArgument& request);
    void OnWalk(const EventArgument& target);

    Ref<Puppet> ipSkeletonGraphic; ///< None until it has been loaded; requests are ignored meanwhile.
};

} // namespace Zelto::Draw
