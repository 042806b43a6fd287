#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Zelto {

/// The paths of a folder's files with that ending, by creation time; by name where that is equal or unknown.
std::vector<std::string> FilesOldestFirst(const std::string& folder, std::string_view ending);

} // namespace Zelto
