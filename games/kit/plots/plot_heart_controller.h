#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The heart that fills the screen at the end of plot 5, and covers the change of scene in place of the curtain.
class PlotHeartController final : public Component
{
public:
    static inline Ref<PlotHeartController> instance;

    /// Moves it under the curtain's object, which outlives the scene.
    void CoverSceneChange();
    /// Fades it out and destroys it.
    void HideSelf();

    /// For an arriving scene: takes away the heart and goes on at once, or else opens the curtain and then goes on.
    static void Uncover(Action then);

private:
    void OnCreated() override;
};

} // namespace Zelto
