#pragma once

#include "engine/base/callback.h"

namespace engine::Scene {

/// Sent while the old picture is still whole, just before all of it may change at once: the scene is switched, or a
/// kept canvas that lies over it is destroyed. For whoever draws; handlers must not change the tree.
Event<>& AboutToCut();

} // namespace engine::Scene
