#pragma once

#include "engine/ui/image.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Fades the image on its object.
class ImageAlpha final : public Component
{
public:
    /// The image keeps its colour until the tween's first step.
    void Play(float fromValue, float toValue, float duration);
};

/// Fills the image on its object whenever it is not full.
class Lightning final : public Component
{
private:
    void OnStarted() override { img = Get<Image>(); }
    void OnFrame() override;

    Ref<Image> img;
};

} // namespace Zelto
