/*
 * Draws a whole texture over the object's rectangle.
 */
#include "engine/ui/raw_image.h"

#include "engine/gfx/painter.h"

namespace engine {

COMPONENT(RawImage);

void RawImage::SetLoaded(TexturePtr loaded)
{
    mHasFailedToLoad = !loaded;
    texture = std::move(loaded);
}

void RawImage::SetNativeSize()
{
    if (texture)
        object().SetSize(texture->Size());
}

void RawImage::Draw(Painter& painter, const Placed& placed)
{
    // A texture set directly wins over an earlier failure; with neither, nothing is drawn.
    if (texture || mHasFailedToLoad)
        painter.Quad((texture ? texture : StandInSprite()->texture).get(), placed.toWorld, placed.rect, kWholeTexture,
                     color);
}

} // namespace engine
