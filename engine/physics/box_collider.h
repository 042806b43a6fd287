#pragma once

#include "engine/scene/component.h"

namespace engine {

/// A rectangle for bodies to meet. Scenes can lay it out and code can remove it; there are no bodies yet.
class BoxCollider final : public Component
{
public:
    Vec2 size, offset;
    FIELDS(size, offset)
};

} // namespace engine
