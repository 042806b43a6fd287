#pragma once

#include <optional>

#include "engine/gfx/bitmap.h"
#include "engine/puppet/puppet.h"
#include "foundation/prelude.h"

namespace Zelto::Draw {

/// The child's drawing in the atlas that a figure wears.
struct WornDrawing
{
    std::string atlas;
    Rect place{{0, 0}, {1, 1}}; ///< In fractions of the atlas, from its lower left.
    /// How it was fitted in there: 0 to the left or the lower edge, 1 to the other one. None if it is the body of a
    /// figure with limbs: its paper was cut to fit them, and stays where it is.
    std::optional<Vec2> align = Vec2{0.5f, 0.5f};
    bool fills = false; ///< It was stretched both ways.
};

/// The figure wears the drawing as if it had been drawn alone. A sun or a name that was drawn beside it juts out.
void WearAsIfAlone(const Ref<Puppet>& figure, const WornDrawing& drawing);

/// What then is in that place, without the sun or the name: for measuring.
Bitmap PictureAsIfAlone(const WornDrawing& drawing);

} // namespace Zelto::Draw
