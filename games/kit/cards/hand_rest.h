#pragma once

#include "engine/scene/routine.h"

namespace Zelto {

/// A moving hand may just be laying what is to be asked for or corrected: lets it come to rest and be read. A hand that
/// never rests is waited for a few seconds.
engine::Routine LetHandRest();

} // namespace Zelto
