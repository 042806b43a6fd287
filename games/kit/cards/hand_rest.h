#pragma once

#include "engine/scene/routine.h"

namespace Zelto {

/// A moving hand may just be laying what is to be asked for, or mending what is to be corrected: lets it come to rest
/// and be read, for so many seconds at most. Whoever still moves then may be asked, but isn't corrected.
engine::Routine LetHandRest(float longest);
constexpr float kBeforeRequest = 5, kBeforeCorrection = 10;

} // namespace Zelto
