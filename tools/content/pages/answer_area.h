#pragma once

#include "tools/content/pages/patch.h"

namespace content {

/// What the game takes as the place of a thing that it asks for: the largest part of the rectangle around what can be
/// seen of it for which a finger on its middle is right, a finger on the middle of another thing is wrong, and a tip
/// lights a piece of the page in which it can be seen. The others are the rectangles around them. Empty if there is
/// none.
Outline AnswerArea(const Patch& seen, const std::vector<Outline>& others);

} // namespace content
