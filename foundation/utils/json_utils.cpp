/*
 * Checks that a file exists before reading it, so that the log tells a missing file from an empty
 * one and ParseFromFile never parses an empty text.
 */
#include "foundation/utils/json_utils.h"

#include "engine/storage/files.h"
#include "foundation/log/log.h"

namespace Varnoki::Utils::Json {

std::optional<std::string> TextOfFile(const std::string& path)
{
    if (!FileExists(path)) {
        Log::E("File not exists: {}", path);
        return std::nullopt;
    }
    std::string text = ReadFile(path);
    if (text.empty()) {
        Log::E("File content is empty: {}", path);
        return std::nullopt;
    }
    return text;
}

} // namespace Varnoki::Utils::Json
