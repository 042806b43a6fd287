#pragma once

#include "engine/gfx/texture.h"
#include "engine/scene/component.h"
#include "games/frame/drawing/draw_events.h"

namespace Zelto::Draw {

/// Shows and praises the drawing of CMD_TIPS_SHOW, and then lets the story begin.
class TipsView final : public Component
{
private:
    void OnCreated() override;
    void OnStarted() override;
    void OnShow(const EventArgument& argument);
    void OnHide(const EventArgument&);

    void Present(TexturePtr drawing, Action then);
    void Finish(const std::string& path);

    Ref<Object> mImage, mMask, mEffect;
};

} // namespace Zelto::Draw
