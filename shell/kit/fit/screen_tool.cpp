/*
 * Fits the object to the screen's shape once, at the start: a screen taller than the UI's
 * proportions loses the box colliders, any other loses the frame pieces.
 */
#include "shell/kit/fit/screen_tool.h"

#include "engine/device/screen.h"
#include "engine/physics/collider.h"
#include "foundation/app/app_config.h"

namespace Zelto {

COMPONENT(ScreenTool);

void ScreenTool::OnStarted()
{
    const bool isTall = Screen().height * AppConfig::UI_WIDTH > AppConfig::UI_HEIGHT * Screen().width;
    if (isTall) {
        while (const Ref<BoxCollider> collider = Find<BoxCollider>())
            collider->Remove();
    } else {
        for (const Ref<Object>& piece : Frame)
            if (piece)
                piece->Destroy();
    }
}

} // namespace Zelto
