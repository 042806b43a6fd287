#pragma once

#include "engine/assets/asset_source.h"
#include "foundation/prelude.h"

namespace Zelto {

/// How many clips go on from this one, such as "cheer_a", "cheer_b" and "cheer_c". Who takes one of so many says a new
/// one as soon as it is there.
inline int ClipsFrom(std::string path)
{
    int count = 0;
    do {
        ++count;
        ++path.back();
    } while (BuiltInAssets().Has(path + ".ogg"));
    return count;
}

} // namespace Zelto
