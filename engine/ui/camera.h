#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Stands above what is to be drawn into a picture of its own. It holds the setting only: the screen shows the
/// canvases without any camera.
class Camera final : public Component
{
public:
    /// Depth keeps the colours of earlier frames, so that what is drawn adds up.
    enum class Clears
    {
        Color,
        Depth
    };

    Clears clears = Clears::Color;
    FIELDS(clears)
};

} // namespace engine
