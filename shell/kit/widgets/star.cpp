/*
 * Switches a star's image between its highlighted and its gray sprite.
 */
#include "shell/kit/widgets/star.h"

namespace Zelto {

COMPONENT(Star);

void Star::SetHighlighted(bool highlighted)
{
    Get<Image>()->sprite = highlighted ? mHighlightImage : mGrayImage;
}

} // namespace Zelto
