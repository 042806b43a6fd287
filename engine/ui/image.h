#pragma once

#include "engine/assets/pictures.h"
#include "engine/gfx/shapes.h"
#include "engine/ui/graphic.h"

namespace engine {

/// How a sprite meets a rectangle of another shape.
enum class Fit
{
    Stretch,
    Inside, ///< Keeps its shape and shows whole.
    Cover,  ///< Keeps its shape and is cut off.
    Tile,   ///< Takes the height and is repeated to both sides of the middle.
    Strip,  ///< The same, but to the screen's edges, whatever the camera does. The rectangle's width doesn't matter.
    /// Stretches, and goes on beyond the rectangle to the screen's edges, whatever the camera does: in mirror images to
    /// both sides, and above and below in the colours of its edge. For whole pictures, not for parts of a sheet.
    Endless,
};

/// Where the part that fillAmount shows begins. The round ones begin at the top.
enum class Fill
{
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,
    Anticlockwise
};

/// A sprite, or without one a plain rectangle. Laid out with a sprite and without a size, it takes the sprite's.
class Image final : public Graphic
{
public:
    SpritePtr sprite;
    Fit fit = Fit::Stretch;
    /// Left, bottom, right, top: these edges of the sprite keep their size, and only its middle stretches.
    Borders border;
    /// Rounds the corners of the plain rectangle.
    float radius = 0;
    /// Less than 1 shows only that share. A round fill knows no borders, fit or radius.
    float fillAmount = 1;
    Fill fill = Fill::FromLeft;
    /// Texture, then scale and offset. Where it is transparent the image has a hole.
    MaskTexture mask;
    FIELDS_AFTER(Graphic, sprite, fit, border, radius, fillAmount, fill, mask)

    /// For the outcome of a load: none shows the stand-in instead of the plain rectangle.
    void SetLoaded(SpritePtr loaded);
    /// Gives the object the sprite's size; nothing happens without one.
    void SetNativeSize();

    void Draw(Painter& painter, const Placed& placed) override;

private:
    void OnBuilt() override;
    void DrawShape(Painter& painter, const Placed& placed) const;

    bool mHasFailedToLoad = false;
};

} // namespace engine
