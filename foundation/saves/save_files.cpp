#include "foundation/saves/save_files.h"

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr const char* kDamagedEnding = ".damaged-";

std::string AgreedFile(const std::string& file)
{
    return FolderOf(file) + "/agreed/" + FileNameOf(file);
}

} // namespace

void WriteSave(const std::string& file, std::string_view text)
{
    WriteFile(file, text);
    SetWriteTime(file, TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds()));
}

void KeepSaveAside(const std::string& file, std::string_view reason)
{
    Log::E("Game save {} is damaged and kept aside: {}", FileNameOf(file), reason);
    Guarded([&] { MovePath(file, file + kDamagedEnding + Md5::ComputeFile(file)); });
}

void KeepDamagedText(const std::string& file, std::string_view text)
{
    WriteFile(file + kDamagedEnding + Md5::ComputeString(text), text);
}

void Agree(const std::string& file, std::string_view text)
{
    WriteFile(AgreedFile(file), text);
}

std::optional<std::string> AgreedText(const std::string& file)
{
    return TryReadFile(AgreedFile(file));
}

} // namespace Zelto
