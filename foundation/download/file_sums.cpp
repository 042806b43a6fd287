#include "foundation/download/file_sums.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"
#include "engine/storage/output_file.h"
#include "foundation/log/log.h"
#include "foundation/utils/md5.h"

namespace Varnoki {
namespace {

constexpr const char* kSumsFolder = "/sums/";

struct FileSum
{
    std::string state;
    std::string md5;
    FIELDS(state, md5)
};

std::string StateOfFile(const std::string& path)
{
    const FileInfo info = InfoOfFile(path).value_or(FileInfo());
    return fmt::format("{} {} {}", info.size, info.writeTicks, info.creationTicks);
}

std::string NoteOfFile(const std::string& path)
{
    return CacheFolder() + kSumsFolder + Utils::Md5::ComputeString(path);
}

} // namespace

std::string KnownMd5(const std::string& path)
{
    const auto known = TryFromJson<FileSum>(TryReadFile(NoteOfFile(path)).value_or(""));
    return known && known->state == StateOfFile(path) ? known->md5 : "";
}

std::string RememberedMd5(const std::string& path)
{
    if (std::string known = KnownMd5(path); !known.empty())
        return known;

    const std::string state = StateOfFile(path);
    const std::string md5 = Utils::Md5::ComputeFile(path);
    try {
        // Written in place, without waiting for the disk: a torn note isn't JSON, and only costs a new sum.
        if (!md5.empty() && StateOfFile(path) == state)
            OutputFile(NoteOfFile(path)).Write(ToJson(FileSum{state, md5}));
    } catch (const Failure& failure) {
        Utils::Log::W(failure.what());
    }
    return md5;
}

void MoveWithSum(const std::string& from, const std::string& to)
{
    MovePath(from, to);
    if (const std::string note = NoteOfFile(from); FileExists(note))
        MovePath(note, NoteOfFile(to)); // still true: a new name changes neither time of the file
}

} // namespace Varnoki
