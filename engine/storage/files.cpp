/*
 * Reads, writes, lists and stamps files and folders. WriteFile and CopyFile go through
 * ReplaceFile, which fills a file beside the target, syncs it and renames it over the old one, so
 * a reader meets either the old content or the new. AppendToFile writes in place. Operations that
 * fail throw through FailOnPath, while queries such as FileExists and InfoOfFile answer no or
 * none.
 */
#include "engine/storage/files.h"

#include <algorithm>
#include <climits>
#include <filesystem>
#include <memory>
#include <mutex>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/failure.h"
#include "engine/storage/output_file.h"

namespace engine {
namespace {

constexpr size_t kFilePieceBytes = 128 << 10;
constexpr std::string_view kUnfinishedEnding = ".writing";

namespace fs = std::filesystem;

// The default error reads errno at the call, so nothing that could change errno may come between
// the failure and this. A used-up quota counts as a full disk.
[[noreturn]] void FailOnPath(std::string_view verb, const std::string& path,
                             std::error_code error = {errno, std::generic_category()})
{
    if (error == std::errc::no_space_on_device || error.value() == EDQUOT)
        throw DiskFull(fmt::format("Cannot {} {}: {}", verb, path, error.message()));
    Fail("Cannot {} {}: {}", verb, path, error.message());
}

void MakeFolderFor(const std::string& path)
{
    if (const std::string folder = FolderOf(path); !folder.empty())
        MakeFolder(folder);
}

/// The name beside the file is fixed, so that what a crash left there goes with the next write.
void ReplaceFile(const std::string& path, const std::function<void(OutputFile&)>& fill)
{
    // Writers of one path take turns; those of different paths seldom meet.
    static std::mutex turns[64];
    // Writers of one path share the unfinished file, so two at once would mix their bytes. The
    // mutex is not recursive: fill must not end up in ReplaceFile again.
    const std::lock_guard turn(turns[std::hash<std::string>()(path) % std::size(turns)]);

    const std::string beside = path + std::string(kUnfinishedEnding);
    try {
        OutputFile file(beside);
        fill(file);
        // Must come before the move, or a power cut could leave the final name with content that
        // had not reached the disk.
        file.Sync();
        MovePath(beside, path);
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
}

std::vector<std::string> ListOfType(const std::string& folder, fs::file_type type)
{
    std::vector<std::string> paths;
    std::error_code ignored;
    // A folder that cannot be opened gives an empty list. The status follows links, so a link to a
    // file counts as a file.
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        if (entry.status(ignored).type() == type && !entry.path().native().ends_with(kUnfinishedEnding))
            paths.push_back(entry.path());
    std::ranges::sort(paths);
    return paths;
}

std::int64_t TicksOf(statx_timestamp time)
{
    // A tick is 100 ns: 1550 ns in tv_nsec add 15 ticks, and the rest is cut off.
    return kTicksAt1970 + time.tv_sec * 1000 * kTicksPerMillisecond + time.tv_nsec / 100;
}

} // namespace

void RequireRoom(const std::string& folder, std::uint64_t bytes)
{
    std::error_code unknown;
    const fs::space_info room = fs::space(folder, unknown);
    // If the space cannot be found out, the call passes; a write that then runs out still throws
    // DiskFull.
    if (!unknown && room.available < bytes)
        throw DiskFull(fmt::format("{} bytes find no room in {}", bytes, folder));
}

OutputFile::OutputFile(std::string path, Mode mode) : mPath(std::move(path))
{
    MakeFolderFor(mPath);
    mDescriptor =
        open(mPath.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | (mode == Mode::Append ? O_APPEND : O_TRUNC), 0666);
    // When this throws, the destructor does not run, so close gets no negative descriptor.
    if (mDescriptor < 0)
        FailOnPath("write", mPath);
}

OutputFile::~OutputFile()
{
    close(mDescriptor);
}

void OutputFile::Write(std::string_view bytes)
{
    // One write may take 4 bytes of 10; the next turn offers the other 6. After an interrupting
    // signal it tries again.
    while (!bytes.empty()) {
        const ssize_t written = write(mDescriptor, bytes.data(), bytes.size());
        if (written >= 0)
            bytes.remove_prefix(written);
        else if (errno != EINTR)
            FailOnPath("write", mPath);
    }
}

void OutputFile::Sync()
{
    if (fdatasync(mDescriptor) != 0)
        FailOnPath("write", mPath);
}

bool FileExists(const std::string& path)
{
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool FolderExists(const std::string& path)
{
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

void ReadFileInPieces(const std::string& path, const std::function<void(std::string_view)>& take)
{
    const std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "rbe"), fclose);
    if (!file)
        FailOnPath("read", path);
    const auto piece = std::make_unique_for_overwrite<char[]>(kFilePieceBytes);
    // The next read overwrites the buffer, so take must copy what it wants to keep. A count of 0
    // means the end or an error, which ferror tells apart.
    while (const size_t count = fread(piece.get(), 1, kFilePieceBytes, file.get()))
        take({piece.get(), count});
    if (ferror(file.get()))
        FailOnPath("read", path);
}

std::string ReadFile(const std::string& path)
{
    std::string bytes;
    // Saves regrowing; a file that turns out longer is still read whole.
    bytes.reserve(InfoOfFile(path).value_or(FileInfo()).size);
    ReadFileInPieces(path, [&](std::string_view piece) { bytes += piece; });
    return bytes;
}

std::optional<std::string> TryReadFile(const std::string& path)
{
    try {
        // Exceptions other than Failure, such as std::bad_alloc, go on to the caller.
        return ReadFile(path);
    } catch (const Failure&) {
        return std::nullopt;
    }
}

void WriteFile(const std::string& path, std::string_view bytes)
{
    ReplaceFile(path, [&](OutputFile& file) { file.Write(bytes); });
}

void AppendToFile(const std::string& path, std::string_view bytes)
{
    // A failure midway leaves what was written so far in the file.
    OutputFile(path, OutputFile::Mode::Append).Write(bytes);
}

void CopyFile(const std::string& from, const std::string& to)
{
    // A source that cannot be read makes fill throw, and the target keeps its content.
    ReplaceFile(to,
                [&](OutputFile& file) { ReadFileInPieces(from, [&](std::string_view piece) { file.Write(piece); }); });
}

void MovePath(const std::string& from, const std::string& to)
{
    MakeFolderFor(to);
    // An existing file at the target is replaced. Between two file systems rename fails, and so
    // does this.
    if (rename(from.c_str(), to.c_str()) != 0)
        FailOnPath("move", from);
}

void DeletePath(const std::string& path)
{
    std::error_code error;
    // Takes a folder with all it holds; a path that does not exist is no error.
    fs::remove_all(path, error);
    if (error)
        FailOnPath("delete", path, error);
}

void MakeFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    if (error)
        FailOnPath("make the folder", path, error);
}

std::vector<std::string> ListFiles(const std::string& folder)
{
    return ListOfType(folder, fs::file_type::regular);
}

std::vector<std::string> ListFolders(const std::string& folder)
{
    return ListOfType(folder, fs::file_type::directory);
}

std::optional<FileInfo> InfoOfFile(const std::string& path)
{
    struct statx status;
    if (statx(AT_FDCWD, path.c_str(), 0, STATX_BASIC_STATS | STATX_BTIME, &status) != 0 || !S_ISREG(status.stx_mode))
        return std::nullopt;
    // Some file systems give no birth time; the mask tells, and 0 then stands in its place.
    return FileInfo{std::int64_t(status.stx_size), TicksOf(status.stx_mtime), TicksOf(status.stx_atime),
                    status.stx_mask & STATX_BTIME ? TicksOf(status.stx_btime) : 0};
}

void SetWriteTime(const std::string& path, std::int64_t ticks)
{
    // Reverses TicksOf: 15,000,000 ticks past 1970 are 1 second and a rest of 5,000,000, which is
    // 500,000,000 ns. UTIME_OMIT leaves the access time alone.
    const auto [seconds, rest] = std::lldiv(ticks - kTicksAt1970, 1000 * kTicksPerMillisecond);
    const timespec times[]{{0, UTIME_OMIT}, {seconds, rest * 100}};
    if (utimensat(AT_FDCWD, path.c_str(), times, 0) != 0)
        FailOnPath("set the time of", path);
}

std::string FileNameOf(std::string_view path)
{
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
    return std::string(path.substr(path.rfind('/') + 1));
}

std::string FolderOf(std::string_view path)
{
    const size_t slash = path.rfind('/');
    // "a/b.txt" gives "a"; both "b.txt" and "/b.txt" give an empty folder.
    return std::string(path.substr(0, slash == path.npos ? 0 : slash));
}

bool IsPlainFileName(std::string_view name)
{
    // NAME_MAX counts bytes, not characters. Linux allows a backslash in names, but here it is
    // refused; a zero byte would end the path early in C calls.
    return !name.empty() && name != "." && name != ".." && name.size() <= NAME_MAX &&
           std::ranges::none_of(name, [](char c) { return c == '/' || c == '\\' || c == '\0'; });
}

} // namespace engine
