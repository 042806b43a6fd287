#pragma once

#include "engine/storage/json.h"
#include "foundation/prelude.h"

namespace Zelto {

/// One record out of two that went their own ways from `base`. What one side changed is taken from it. Where both
/// changed the same value the larger number counts, and else the newer side's. Lists are joined entry by entry.
/// Records never take a field back, so one that a side lacks is one that it doesn't know yet.
Json JoinSaves(const Json& base, const Json& here, const Json& cloud, bool isCloudNewer);

} // namespace Zelto
