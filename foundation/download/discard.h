#pragma once

#include <string>

namespace Varnoki {

/// Takes a file or folder of the data folder out of its place in one step, and deletes it in the background. So a large
/// pack holds up no frame, and a kill leaves no half of one where it would count as installed. What is missing is no
/// failure. Main thread only.
void Discard(const std::string& path);
/// Goes on with what a run that was killed had begun to delete.
void DeleteDiscarded();

} // namespace Varnoki
