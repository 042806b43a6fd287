#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tools/content/speech/sentence.h"

namespace content {

/// How the speech library reads Chinese characters, each word's tones as it has them alone. What isn't among the
/// recorded syllables comes back empty. There may be more or fewer syllables than characters.
std::vector<std::optional<Syllable>> LookUp(const std::string& characters);

} // namespace content
