#pragma once

#include <string>

namespace engine {

/// A version 4 UUID in lower case, with hyphens. Not for secrets.
std::string RandomId();

} // namespace engine
