#pragma once

#include "engine/scene/component.h"

namespace engine {

/// One alpha for the graphics of its object and of all below it. What is faded out still takes touches.
class CanvasGroup final : public Component
{
public:
    float alpha = 1;
    FIELDS(alpha)
};

} // namespace engine
