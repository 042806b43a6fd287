#pragma once

#include <vector>

#include "engine/gfx/bitmap.h"

namespace engine {

/// A picture as the graphics card takes it: premultiplied, bottom row first, in ever smaller copies down to one pixel.
struct Mipmaps
{
    int halvings = 0; ///< How often the first copy is halved against the picture.
    std::vector<Bitmap> levels;
};

Mipmaps MakeMipmaps(const Bitmap& picture, int halvings);
/// From the bytes of a file, never holding more of it than the copies need. Fails as DecodePicture does.
Mipmaps DecodeMipmaps(std::string_view bytes, int halvings);

} // namespace engine
