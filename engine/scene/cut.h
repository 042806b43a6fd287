#pragma once

#include "engine/scene/component.h"

namespace engine {

/// On a page or cover that fills the screen, or on its background: where one comes or goes, the picture dissolves.
class SoftCut final : public Component
{
};

namespace Scene {

/// Sent while the old picture is still whole, just before all of it may change at once: the scene is switched, a kept
/// canvas that lies over it is destroyed, or a SoftCut comes or goes. For whoever draws; handlers must not change the
/// tree.
Event<>& AboutToCut();

} // namespace Scene

} // namespace engine
