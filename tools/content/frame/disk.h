#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace content {

namespace fs = std::filesystem;

std::optional<std::string> ReadFile(const fs::path& path);

/// Whole or not at all, so that a running app or another checkout never sees half a file. Makes the folder.
/// A file that holds these bytes already is left alone.
void WriteFile(const fs::path& path, std::string_view bytes);

/// Sorted; none if there is no such folder.
std::vector<std::string> NamesIn(const fs::path& folder);

/// Changes when a file does, or when names come and go in a folder. Empty for what isn't there.
std::string StampOf(const std::string& path);

/// A temporary folder, for as long as this lives.
struct ScratchFolder
{
    ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ~ScratchFolder() { fs::remove_all(path); }

    fs::path path;
};

/// Both in lower-case hexadecimal.
std::string Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);

} // namespace content
