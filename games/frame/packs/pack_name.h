#pragma once

#include <string>

namespace Zelto {

/// A name from a downloaded file must not lead out of the folder in which it is looked for.
inline bool StaysInsideFolder(const std::string& name)
{
    return !name.starts_with('/') && ("/" + name + "/").find("/../") == std::string::npos;
}

} // namespace Zelto
