#pragma once

#include "engine/assets/pictures.h"
#include "engine/ui/graphic.h"

namespace engine {

/// A whole texture, stretched over the rectangle: a photo, a video. Without one it shows nothing.
class RawImage final : public Graphic
{
public:
    TexturePtr texture;
    FIELDS_AFTER(Graphic, texture)

    /// For the outcome of a load: none shows the stand-in.
    void SetLoaded(TexturePtr loaded);
    /// Gives the object the texture's size; nothing happens without one.
    void SetNativeSize();

    void Draw(Painter& painter, const Placed& placed) override;

private:
    bool mHasFailedToLoad = false;
};

} // namespace engine
