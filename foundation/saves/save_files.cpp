#include "foundation/saves/save_files.h"

#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr const char* kDamagedEnding = ".damaged-";
constexpr const char* kRestoreEnding = ".restore";

} // namespace

void WriteSave(const std::string& file, std::string_view text)
{
    const std::int64_t before = InfoOfFile(file).value_or(FileInfo()).writeTicks;
    const std::int64_t now = TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds());
    const bool isSameMillisecond = before >= now && before < now + kTicksPerMillisecond;
    WriteFile(file, text);
    SetWriteTime(file, isSameMillisecond ? before + 1 : now);
}

void KeepSaveAside(const std::string& file, std::string_view reason)
{
    Log::E("Game save {} is damaged and kept aside: {}", FileNameOf(file), reason);
    // The mark comes first: after a crash between the two, a fresh start must not pass for progress.
    WriteFile(file + kRestoreEnding, "");
    MovePath(file, file + kDamagedEnding + Md5::ComputeFile(file));
}

bool WasKeptAside(const std::string& file, std::string_view text)
{
    return FileExists(file + kDamagedEnding + Md5::ComputeString(text));
}

bool AwaitsRestore(const std::string& file)
{
    return FileExists(file + kRestoreEnding);
}

void EndRestore(const std::string& file)
{
    DeletePath(file + kRestoreEnding);
}

} // namespace Zelto
