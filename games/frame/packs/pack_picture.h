#pragma once

#include "foundation/resources/resource_manager.h"

namespace Zelto {

/// Loads a picture of a pack as a sprite or a texture. Unlike ResourceManager::Load it also answers when there is no
/// path: with none, inside the call. So nobody waits for ever for a file that a page fails to name.
template <class Picture>
void LoadPackPicture(const std::optional<std::string>& path, Callback<Picture> callback, bool disableCache = true)
{
    if (!ResourceManager::Load(path, callback, disableCache))
        callback(nullptr);
}

} // namespace Zelto
