#pragma once

#include "desktop/play/words.h"
#include "engine/scene/object.h"

namespace desk {

/// The objects whose path ends with these names, where * stands for anything; with "/" in front, whose whole path fits.
std::vector<engine::Ref<engine::Object>> ObjectsAt(const std::string& path);

/// Reads a path that fits one object, or else one shown object. Fails otherwise, and says what there is.
engine::Ref<engine::Object> TakeObject(Words& words);

} // namespace desk
