#pragma once

#include <vector>

#include "tools/content/frame/lines.h"
#include "tools/content/sound/synthesiser.h"

namespace content {

/// Each recipe in NAME.sounds becomes CLIP.ogg.
void MakeSounds(Job& job);

/// The effect that the rest of a line describes as one track: "bell step 0.1 C5 E5 G5".
Score ReadEffect(Line& line);

} // namespace content
