#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// A how-to-play page, closed by its button "NaviBack".
class PlayingMethodPage final : public Component
{
    void OnStarted() override;
    void OnClickBack();
};

} // namespace Zelto
