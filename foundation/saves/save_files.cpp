/*
 * Each write goes to disk first, and a text that fails stays in a map by file until a later write
 * succeeds. Reads ask that map before the disk, so callers see their latest text either way. The
 * map is only in memory: what it still holds when the app ends is lost.
 */
#include "foundation/saves/save_files.h"

#include <map>

#include "engine/base/failure.h"
#include "engine/base/random.h"
#include "engine/storage/files.h"
#include "foundation/log/log.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

std::map<std::string, std::string> sHeld; ///< Texts by file.

std::string KnownFile(const std::string& file)
{
    return FolderOf(file) + "/agreed/" + FileNameOf(file);
}

} // namespace

void WriteSave(const std::string& file, std::string_view text)
{
    try {
        WriteFile(file, text);
        SetWriteTime(file, TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds()));
        sHeld.erase(file);
    } catch (const Failure& failure) {
        // Logged only when the file has nothing held yet, so retries don't repeat it.
        if (!sHeld.contains(file))
            Log::E("Game save {} cannot be written: {}", FileNameOf(file), failure.what());
        sHeld[file] = text;
    }
}

void WriteHeldSaves()
{
    // Loops over a copy, since WriteSave erases from the map.
    for (const auto& [file, text] : std::map(sHeld))
        WriteSave(file, text);
}

std::optional<std::string> ReadSave(const std::string& file)
{
    const auto held = sHeld.find(file);
    return held == sHeld.end() ? TryReadFile(file) : held->second;
}

void DeleteSaves(const std::string& folder)
{
    // Otherwise WriteHeldSaves would bring them back. The slash keeps "saves/1" from matching
    // "saves/10/draw.save".
    std::erase_if(sHeld, [&](const auto& held) { return held.first.starts_with(folder + "/"); });
    DeletePath(folder);
}

void KeepSaveAside(const std::string& file, std::string_view reason)
{
    Log::E("Game save {} is damaged and kept aside: {}", FileNameOf(file), reason);
    // Named by its content, so different damaged states don't replace each other.
    Guarded([&] { MovePath(file, file + ".damaged-" + Md5::ComputeFile(file)); });
}

void SetKnown(const std::string& file, const std::string& text)
{
    if (text != KnownText(file))
        WriteSave(KnownFile(file), text);
}

std::string KnownText(const std::string& file)
{
    return ReadSave(KnownFile(file)).value_or("");
}

std::string NameOfTablet(const std::string& file, bool isNew)
{
    // For "draw.save" this is kept in "agreed/draw.save.tablet".
    if (isNew || KnownText(file + ".tablet").empty())
        SetKnown(file + ".tablet", fmt::format("{:x}{:x}", TimeUtils::TimeInMillseconds(), RandomBits()));
    return KnownText(file + ".tablet");
}

} // namespace Zelto
