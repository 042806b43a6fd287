#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Paths are texts with "/", bytes are held in std::string. For any thread.
// What cannot be done fails with the path and the reason. Whatever writes makes missing folders first.

namespace engine {

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);

std::string ReadFile(const std::string& path);
std::optional<std::string> TryReadFile(const std::string& path);
void ReadFileInPieces(const std::string& path, const std::function<void(std::string_view)>& take);

/// Writes beside the file and renames: a reader, or the start after a crash, meets the old bytes or the new ones.
void WriteFile(const std::string& path, std::string_view bytes);
void AppendToFile(const std::string& path, std::string_view bytes);
void CopyFile(const std::string& from, const std::string& to);

/// Renames a file or folder in one step; a file at `to` is replaced.
void MovePath(const std::string& from, const std::string& to);
/// A file, or a folder with all it holds. What is missing is no failure.
void DeletePath(const std::string& path);
void MakeFolder(const std::string& path);

// The paths of what lies directly in a folder, sorted by name; none when the folder is missing.
std::vector<std::string> ListFiles(const std::string& folder);
std::vector<std::string> ListFolders(const std::string& folder);

/// Times are in ticks of 100 ns since 0001-01-01 00:00 UTC.
struct FileInfo
{
    std::int64_t size = 0;
    std::int64_t writeTicks = 0;
    std::int64_t accessTicks = 0;
    std::int64_t creationTicks = 0; ///< 0 where the file system keeps none.
};
constexpr std::int64_t kTicksPerMillisecond = 10'000;
constexpr std::int64_t kTicksAt1970 = 621'355'968'000'000'000;

std::optional<FileInfo> InfoOfFile(const std::string& path);
void SetWriteTime(const std::string& path, std::int64_t ticks);

std::string FileNameOf(std::string_view path); ///< What follows the last "/".
std::string FolderOf(std::string_view path);   ///< What precedes it.

/// Whether a name from outside, put after a folder and "/", names something directly inside that folder.
bool IsPlainFileName(std::string_view name);

} // namespace engine
