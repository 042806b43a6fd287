#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/gfx/texture.h"

namespace engine {

/// A named part of a texture, one canvas unit a pixel, with its pivot at the centre.
struct Sprite
{
    std::string name;
    TexturePtr texture;
    PixelRect area;

    Vec2 Size() const { return {float(area.width), float(area.height)}; }
    Rect Bounds() const { return {{float(area.x), float(area.y)}, Vec2{float(area.x), float(area.y)} + Size()}; }
    /// Its corners as texture coordinates.
    Rect Uv() const
    {
        const Vec2 texel{1.f / texture->Width(), 1.f / texture->Height()};
        return {Bounds().min * texel, Bounds().max * texel};
    }
};

using SpritePtr = std::shared_ptr<const Sprite>;
using SpriteSheet = std::vector<SpritePtr>;

/// A sprite of the whole texture; none for none.
inline SpritePtr MakeSprite(TexturePtr texture, std::string name = {})
{
    if (!texture)
        return nullptr;
    const PixelRect whole{0, 0, texture->Width(), texture->Height()};
    return std::make_shared<Sprite>(Sprite{std::move(name), std::move(texture), whole});
}

} // namespace engine
