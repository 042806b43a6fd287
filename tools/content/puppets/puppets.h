#pragma once

#include <string>
#include <vector>

#include "tools/content/frame/job.h"

namespace content {

/// NAME.puppet becomes NAME.puppet, NAME.atlas.png and, if parts are pinned, NAME.skin.png. See docs/puppets.md.
void MakePuppet(Job& job);

/// A PNG with a row of moments for each of these animations of a puppet's source, or for all of them.
std::string ContactSheet(const std::string& source, const std::vector<std::string>& animations);

} // namespace content
