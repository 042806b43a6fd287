#include "foundation/diagnostics/oldest_first.h"

#include <set>

#include "engine/storage/files.h"

namespace Zelto {

std::vector<std::string> FilesOldestFirst(const std::string& folder, std::string_view ending)
{
    std::set<std::pair<std::int64_t, std::string>> dated;
    for (const std::string& file : engine::ListFiles(folder)) {
        if (const auto info = engine::InfoOfFile(file); info && file.ends_with(ending))
            dated.emplace(info->creationTicks, file);
    }
    std::vector<std::string> files;
    for (const auto& [ticks, file] : dated)
        files.push_back(file);
    return files;
}

} // namespace Zelto
