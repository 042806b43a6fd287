#pragma once

#include <string>

namespace engine {

/// A version 4 UUID in lower case, with hyphens. It follows the seed of the run, so it is no secret. Main thread only.
std::string RandomId();

} // namespace engine
