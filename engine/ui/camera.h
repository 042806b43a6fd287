#pragma once

#include "engine/ui/graphic.h"

namespace engine {

/// Looks at a flat sheet, which is an object's rectangle with all that is drawn on it, for a CameraView to show.
/// The screen shows the canvases without any of these.
class Camera final : public Component
{
public:
    /// With Depth, a mesh below the camera that has been replaced stays in the picture.
    enum class Clears
    {
        Color,
        Depth
    };

    Clears clears = Clears::Color;
    /// The camera's own object unless given.
    Ref<Object> sheet;
    /// Degrees from the lower to the upper edge. With 0 the view is filled with the sheet, wherever the two stand.
    /// Otherwise they are siblings, with local positions and angles in space, and the camera looks along its own z.
    float fieldOfView = 0;
    FIELDS(clears, sheet, fieldOfView)
};

/// Shows in its rectangle what a camera sees. Beside the sheet it is transparent.
class CameraView final : public Graphic
{
public:
    Ref<Camera> camera;
    FIELDS_AFTER(Graphic, camera)

    void Draw(Painter& painter, const Placed& placed) override;

private:
    bool mIsDrawing = false; ///< A view may lie on its own sheet.
};

/// Keeps its object's children off the screen and from fingers: the place for a sheet that lies under a canvas.
class Backstage final : public Clip
{
public:
    bool Lets(Vec2) const override { return false; }
    void DrawInside(Painter&, const Placed&, const std::function<void()>&) override {}
};

} // namespace engine
