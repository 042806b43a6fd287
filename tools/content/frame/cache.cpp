/*
 * Keeps made results as files below the user's cache folder: a folder for each version of the
 * calling unit, and in it a file named by the hash of the key. Cached looks there first and stores
 * what it had to make. CachedApart fills the gaps in child processes and then collects everything
 * through Cached.
 */
#include "tools/content/frame/cache.h"

#include <algorithm>

#include <glib.h>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/processes.h"
#include "tools/content/frame/versions.h"

namespace content {

namespace {

constexpr std::chrono::days kOtherVersionsKept{7};

fs::path CacheFolder()
{
    return fs::path(g_get_user_cache_dir()) / "zelto" / "content";
}

fs::path CacheEntry(const std::string& key, std::source_location caller)
{
    // A call from tools/content/sound/wave.cpp gives the unit "sound/wave". For a unit that
    // kVersions doesn't list, at() throws.
    const fs::path file = caller.file_name();
    const std::string unit = file.parent_path().filename() / file.stem();
    return CacheFolder() / kVersions.at(unit) / Sha256(key);
}

} // namespace

std::string Cached(const std::string& key, const std::function<std::string()>& make, std::source_location caller)
{
    const fs::path entry = CacheEntry(key, caller);
    // An empty file counts as a miss, so an empty result is made anew at each call.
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

std::vector<std::string> CachedApart(const std::vector<Piece>& pieces, std::source_location caller)
{
    std::vector<Task> missing;
    for (const Piece& piece : pieces)
        if (StampOf(CacheEntry(piece.key, caller)).empty())
            missing.push_back({piece.place, [&] { Cached(piece.key, piece.make, caller); }});
    if (!RunApart(missing))
        throw AlreadyTold();

    std::vector<std::string> results;
    // The children share no memory with this process, so their results come back through the
    // cache. One that could not be stored is made again here.
    for (const Piece& piece : pieces)
        results.push_back(Cached(piece.key, piece.make, caller));
    return results;
}

void TidyCache()
{
    const auto oldest = fs::file_time_type::clock::now() - kOtherVersionsKept;
    for (const std::string& version : NamesIn(CacheFolder())) {
        std::error_code gone; // Another checkout may be tidying too.
        const bool isOurs = std::ranges::any_of(kVersions, [&](const auto& unit) { return unit.second == version; });
        // The time of a folder moves when a file is added to it, not when one is read.
        if (!isOurs && fs::last_write_time(CacheFolder() / version, gone) < oldest)
            fs::remove_all(CacheFolder() / version, gone);
    }
}

} // namespace content
