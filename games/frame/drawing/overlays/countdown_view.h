#pragma once

#include "engine/scene/component.h"
#include "games/frame/drawing/draw_events.h"

namespace Zelto::Draw {

/// Counts from three on CMD_COUNTDOWN_SHOW, and then asks for the photo.
class CountdownView final : public Component
{
private:
    void OnStarted() override;
    void OnShow(const EventArgument&);
    void OnCounted();
};

} // namespace Zelto::Draw
