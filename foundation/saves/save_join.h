#pragma once

#include "engine/storage/json.h"
#include "foundation/prelude.h"

namespace Zelto {

/// One record out of two that went their own ways from `base`. What one side changed is taken from it. Where both
/// changed the same value the larger number counts, and else the newer side's. Lists are joined entry by entry,
/// and what either side has added to a list of things done is kept. Records never take a field back, so one that a side
/// lacks is one that it doesn't know yet. The path of a file on this tablet stays, since the other tablet's file is not
/// here: each album shows what was drawn at its own tablet.
Json JoinSaves(const Json& base, const Json& here, const Json& cloud, bool isCloudNewer);

} // namespace Zelto
