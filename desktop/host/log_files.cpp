/*
 * Gathers log lines in memory and writes them to disk in batches. Add only formats and appends;
 * Flush does the file work, and picks the file before it writes, so that a batch goes into one
 * file as a whole.
 */
#include "desktop/host/log_files.h"

#include <utility>

#include <fmt/chrono.h>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"

namespace desk {

using namespace engine;

namespace {

constexpr std::int64_t kFullLogBytes = 1 << 20;

std::string NewLogPath()
{
    // If the name for millisecond 120 is taken, 121 is tried: names stay unique and still sort by
    // time.
    for (std::int64_t time = Clock::UtcMilliseconds();; ++time) {
        const std::string path =
            fmt::format("{}/logs/{:%Y%m%d-%H%M%S}-{:03}.log", DataFolder(), fmt::gmtime(time / 1000), time % 1000);
        if (!FileExists(path))
            return path;
    }
}

} // namespace

void LogFiles::Add(char level, std::string_view tag, std::string_view text)
{
    const std::int64_t now = Clock::UtcMilliseconds();
    mUnwritten += fmt::format("{:%F %T}.{:03} {}/{}: {}\n", Clock::LocalTime(now), now % 1000, level, tag, text);
}

void LogFiles::Flush()
{
    if (mUnwritten.empty())
        return;
    const std::string lines = std::exchange(mUnwritten, {});
    // The size is looked at before writing, so a file may end above the limit by its last batch.
    if (const auto info = InfoOfFile(mPath); !mFile || !info || info->size >= kFullLogBytes) {
        mPath = NewLogPath();
        mFile.emplace(mPath, OutputFile::Mode::Append);
    }
    mFile->Write(lines);
}

} // namespace desk
