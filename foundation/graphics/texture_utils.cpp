#include "foundation/graphics/texture_utils.h"

#include <algorithm>

#include "foundation/log/log.h"

namespace Varnoki::Utils::TextureUtils {

TexturePtr Sub(Texture& source, int width, int height, int centerX, int centerY)
{
    return source.Copy({centerX - width / 2, centerY - height / 2, width, height});
}

TexturePtr Sub(Texture& source, const Rect& rect)
{
    return Sub(source, int(rect.Size().x), int(rect.Size().y), int(rect.Center().x), int(rect.Center().y));
}

TexturePtr Merge(Texture& texture1, Texture& texture2)
{
    if (texture1.Size() != texture2.Size()) {
        Log::E("Unable to merge two textures with different size.");
        return nullptr;
    }
    Bitmap merged = texture1.Pixels();
    std::ranges::transform(merged.pixels, texture2.Pixels().pixels, merged.pixels.begin(),
                           [](Pixel below, Pixel above) { return above.a != 0 ? above : below; });
    return std::make_shared<Texture>(std::move(merged));
}

SpritePtr SelectSprite(const SpriteSheet& sprites, std::string_view name)
{
    const auto found = std::ranges::find_if(sprites, [&](const SpritePtr& one) { return one && one->name == name; });
    return found == sprites.end() ? nullptr : *found;
}

} // namespace Varnoki::Utils::TextureUtils
