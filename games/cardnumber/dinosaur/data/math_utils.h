#pragma once

#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "foundation/prelude.h"

namespace Zelto::CardNumber::MathUtils {

/// One or more of the digits 0 to 9, and nothing else.
bool IsInteger(std::string_view text);
inline bool IsInScope(Vec2 target, float r, Vec2 pos)
{
    return Length(pos - target) <= r;
}
/// `num` different values of 0 to `range` − 1 other than `p`, spread over that range. None if there are too few.
std::vector<int> RandowSelectInRange(int range, int num, int p);

} // namespace Zelto::CardNumber::MathUtils
