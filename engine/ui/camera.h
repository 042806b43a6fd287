#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Stands above meshes that can add up. The screen shows the canvases without any camera.
class Camera final : public Component
{
public:
    /// With Depth, a mesh that has been replaced stays in the picture.
    enum class Clears
    {
        Color,
        Depth
    };

    Clears clears = Clears::Color;
    FIELDS(clears)
};

} // namespace engine
