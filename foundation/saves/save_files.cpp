#include "foundation/saves/save_files.h"

#include <map>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr const char* kDamagedEnding = ".damaged-";

struct HeldSave
{
    std::string text;
    std::int64_t ticks = 0;
};
std::map<std::string, HeldSave> sHeld; ///< By file.

std::string AgreedFile(const std::string& file)
{
    return FolderOf(file) + "/agreed/" + FileNameOf(file);
}

} // namespace

void WriteSave(const std::string& file, std::string_view text, std::optional<std::int64_t> ticks)
{
    const std::int64_t time = ticks.value_or(TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds()));
    try {
        WriteFile(file, text);
        SetWriteTime(file, time);
        sHeld.erase(file);
    } catch (const Failure& failure) {
        if (!sHeld.contains(file))
            Log::E("Game save {} cannot be written: {}", FileNameOf(file), failure.what());
        sHeld[file] = {std::string(text), time};
    }
}

void WriteHeldSaves()
{
    for (const auto& [file, save] : std::map(sHeld))
        WriteSave(file, save.text, save.ticks);
}

std::optional<std::string> ReadSave(const std::string& file)
{
    const auto held = sHeld.find(file);
    return held == sHeld.end() ? TryReadFile(file) : held->second.text;
}

std::int64_t TicksOfSave(const std::string& file)
{
    const auto held = sHeld.find(file);
    return held == sHeld.end() ? InfoOfFile(file).value_or(FileInfo{.writeTicks = kTicksAt1970}).writeTicks
                               : held->second.ticks;
}

void DeleteSaves(const std::string& folder)
{
    std::erase_if(sHeld, [&](const auto& held) { return held.first.starts_with(folder + "/"); });
    DeletePath(folder);
}

void KeepSaveAside(const std::string& file, std::string_view reason)
{
    Log::E("Game save {} is damaged and kept aside: {}", FileNameOf(file), reason);
    Guarded([&] { MovePath(file, file + kDamagedEnding + Md5::ComputeFile(file)); });
}

void KeepDamagedText(const std::string& file, std::string_view text)
{
    WriteSave(file + kDamagedEnding + Md5::ComputeString(text), text);
}

void Agree(const std::string& file, const std::string& text)
{
    if (text != AgreedText(file))
        WriteSave(AgreedFile(file), text);
}

std::string AgreedText(const std::string& file)
{
    return ReadSave(AgreedFile(file)).value_or("");
}

} // namespace Zelto
