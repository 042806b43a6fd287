#include "desktop/host/log_files.h"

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
    for (std::int64_t time = Clock::UtcMilliseconds();; ++time) {
        const std::string path =
            fmt::format("{}/logs/{:%Y%m%d-%H%M%S}-{:03}.log", DataFolder(), fmt::gmtime(time / 1000), time % 1000);
        if (!FileExists(path))
            return path;
    }
}

} // namespace

void LogFiles::Write(char level, std::string_view tag, std::string_view text)
{
    if (const auto info = InfoOfFile(mPath); !mFile || !info || info->size >= kFullLogBytes) {
        mPath = NewLogPath();
        mFile.emplace(mPath, OutputFile::Mode::Append);
    }
    const std::int64_t now = Clock::UtcMilliseconds();
    mFile->Write(fmt::format("{:%F %T}.{:03} {}/{}: {}\n", Clock::LocalTime(now), now % 1000, level, tag, text));
}

} // namespace desk
