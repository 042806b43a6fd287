#pragma once

#include "engine/gfx/texture.h"
#include "foundation/resources/resource_loader.h"

namespace Varnoki::Utils {

/// Built-in pictures, files, and web pictures, which it keeps on disk for a month.
class TextureLoader final : public ResourceLoader<Texture>
{
public:
    TextureLoader();
    using ResourceLoader::Load;

private:
    std::string_view GetName() const override { return "TextureLoader"; }
    Routine Load(std::string url, Callback<TexturePtr> action) override;
    std::int64_t CalculateElementSize(const Texture& item) const override;
    void Release(Texture& item) override { item.Destroy(); }
};

} // namespace Varnoki::Utils
