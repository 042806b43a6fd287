#include "tools/content/frame/cache.h"

#include <glib.h>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/processes.h"

namespace content {

namespace {

constexpr std::chrono::days kOtherVersionsKept{7};

fs::path CacheFolder()
{
    return fs::path(g_get_user_cache_dir()) / "zelto" / "content";
}

fs::path CacheEntry(const std::string& key)
{
    return CacheFolder() / kMakersVersion / Sha256(key);
}

} // namespace

std::string Cached(const std::string& key, const std::function<std::string()>& make)
{
    const fs::path entry = CacheEntry(key);
    if (std::optional<std::string> bytes = ReadFile(entry); bytes && !bytes->empty())
        return std::move(*bytes);
    std::string bytes = make();
    try {
        WriteFile(entry, bytes);
    } catch (const std::runtime_error&) {
        // Without a cache everything is only slower.
    }
    return bytes;
}

std::vector<std::string> CachedApart(const std::vector<Piece>& pieces)
{
    std::vector<Task> missing;
    for (const Piece& piece : pieces)
        if (StampOf(CacheEntry(piece.key)).empty())
            missing.push_back({piece.place, [&piece] { Cached(piece.key, piece.make); }});
    if (!RunApart(missing))
        throw AlreadyTold();

    std::vector<std::string> results;
    for (const Piece& piece : pieces)
        results.push_back(Cached(piece.key, piece.make));
    return results;
}

void TidyCache()
{
    const auto oldest = fs::file_time_type::clock::now() - kOtherVersionsKept;
    for (const std::string& version : NamesIn(CacheFolder())) {
        std::error_code gone; // Another checkout may be tidying too.
        if (version != kMakersVersion && fs::last_write_time(CacheFolder() / version, gone) < oldest)
            fs::remove_all(CacheFolder() / version, gone);
    }
}

} // namespace content
