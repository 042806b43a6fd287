#pragma once

#include "tools/content/frame/job.h"

namespace content {

/// The words of each level of the word runner, from its pack's label.json. One that can't be laid is refused.
std::vector<std::vector<std::string>> WordsOfLevels(Job& job, const std::string& label);

/// Makes the map's sign for each level of the word runner: NAME.signs.svg with the level's letter and the pictures of its
/// words becomes NAME-a.png to NAME-z.png.
void MakeSigns(Job& job);

} // namespace content
