#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/storage/output_file.h"

namespace desk {

/// The app's log on disk: files in "logs" of its data folder, whose names sort by the time they were begun.
class LogFiles
{
public:
    void Add(char level, std::string_view tag, std::string_view text);
    /// Writes what was added. Begins a new file when the present one is full, or has been deleted after an upload.
    void Flush();

private:
    std::string mUnwritten;
    std::string mPath;
    std::optional<engine::OutputFile> mFile; ///< Kept open: opening costs several times as much as a line.
};

} // namespace desk
