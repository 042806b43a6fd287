/*
 * Wraps the file system and GLib's checksums for the rest of the tool. Reading reports a failure
 * as an empty optional, while writing throws. StampOf tells a change from the metadata alone,
 * without reading the bytes.
 */
#include "tools/content/frame/disk.h"

#include <algorithm>
#include <fstream>

#include <fmt/core.h>
#include <glib.h>
#include <sys/stat.h>
#include <unistd.h>

namespace content {

namespace {

std::string Checksum(GChecksumType type, std::string_view bytes)
{
    g_autofree char* sum =
        g_compute_checksum_for_data(type, reinterpret_cast<const guchar*>(bytes.data()), bytes.size());
    return sum;
}

} // namespace

std::optional<std::string> ReadFile(const fs::path& path)
{
    std::error_code error;
    const auto size = fs::file_size(path, error);
    if (error)
        return {};
    std::string bytes(size, '\0');
    if (!std::ifstream(path, std::ios::binary).read(bytes.data(), bytes.size()))
        return {};
    return bytes;
}

void WriteFile(const fs::path& path, std::string_view bytes)
{
    // Leaving an equal file untouched also keeps its StampOf, so whatever was made from it still
    // counts as up to date.
    if (ReadFile(path) == bytes)
        return;
    fs::create_directories(path.parent_path());
    // The process id keeps two writers of the same file apart. Lying in the same folder, the part
    // file can be renamed over the old one in a single step.
    const fs::path beside = fmt::format("{}.{}.part", path.string(), getpid());
    // The flush brings out a write error while it can still be seen; the stream's destructor would
    // swallow it.
    if (!std::ofstream(beside, std::ios::binary).write(bytes.data(), bytes.size()).flush())
        throw std::runtime_error(fmt::format("{} cannot be written. Is the disk full?", path.string()));
    fs::rename(beside, path);
}

std::vector<std::string> NamesIn(const fs::path& folder)
{
    std::vector<std::string> names;
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(folder, missing))
        names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

std::string StampOf(const std::string& path)
{
    struct stat status;
    if (stat(path.c_str(), &status) != 0)
        return {};
    return fmt::format("{}-{}.{}", status.st_size, status.st_ctim.tv_sec, status.st_ctim.tv_nsec);
}

ScratchFolder::ScratchFolder()
{
    std::string name = fs::temp_directory_path() / "zelto-content-XXXXXX";
    // mkdtemp replaces the six X in place, so only afterwards does `name` hold the real path.
    if (!mkdtemp(name.data()))
        throw std::runtime_error("no temporary folder can be made.");
    path = name;
}

std::string Sha256(std::string_view bytes)
{
    return Checksum(G_CHECKSUM_SHA256, bytes);
}

std::string Md5(std::string_view bytes)
{
    return Checksum(G_CHECKSUM_MD5, bytes);
}

} // namespace content
