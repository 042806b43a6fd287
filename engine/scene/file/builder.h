#pragma once

#include "engine/assets/asset_source.h"
#include "engine/scene/file/object_text.h"
#include "engine/scene/object.h"

#include <optional>
#include <span>

namespace engine {

/// Parses a file's text, and lays each object with `use=` over the template it names. A broken file gives one log
/// line and none.
std::optional<std::vector<ObjectText>> ReadObjects(std::string_view text, std::string_view file, AssetSource& source);

/// Makes the objects and runs their created steps. A setting or component that is wrong gives one log line and is
/// left out. Gives the first of the objects.
Ref<Object> BuildObjects(std::span<const ObjectText> texts, Object* parent, AssetSource& source);

} // namespace engine
