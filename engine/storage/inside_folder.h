#pragma once

#include <string>

namespace engine {

/// Whether a path from outside, put after a folder and "/", stays below that folder.
inline bool StaysInsideFolder(const std::string& path)
{
    return !path.starts_with('/') && path.find_first_of("\\:") == path.npos &&
           ("/" + path + "/").find("/../") == std::string::npos;
}

} // namespace engine
