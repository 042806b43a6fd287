#pragma once

#include <map>
#include <string_view>

namespace content {

/// What was made holds only for the code that made it. So each unit of that code ("sound/wave" for the header and its
/// .cpp) has a version, which changes with its text and with that of all it includes. Written by versions.sh.
extern const std::map<std::string_view, std::string_view> kVersions;

} // namespace content
