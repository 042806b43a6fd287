#pragma once

#include "engine/ui/image.h"
#include "foundation/prelude.h"

namespace Zelto {

/// One star of a progress bar: `use=App/Kit/Star`.
class Star final : public Component
{
public:
    SpritePtr mHighlightImage, mGrayImage;
    FIELDS(mHighlightImage, mGrayImage)

    void SetHighlighted(bool highlighted);
};

} // namespace Zelto
