#pragma once

#include <algorithm>

namespace Zelto {

/// How far a finger may miss an answer, as a share of the page. The camera sees the near edge of the page worst. Top
/// and bottom are the answer's; beside it is who points to the left or right of all of it.
constexpr float AnswerSwell(float y, float top, float bottom, bool isBeside)
{
    constexpr float kLeast = 0.0375f, kAtNearEdge = 0.025f, kBelow = 0.0125f, kBeside = 0.05f, kInLine = 0.025f;
    const float vertical = y < top ? -kBelow : y > bottom ? kBelow : 0;
    return std::max(kLeast, kAtNearEdge * y * y + vertical + (isBeside ? kBeside : kInLine));
}

} // namespace Zelto
