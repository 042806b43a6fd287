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

} // namespace

std::string RememberedMd5(const std::string& path)
{
    const std::string note = CacheFolder() + kSumsFolder + Utils::Md5::ComputeString(path);
    const std::string state = StateOfFile(path);
    if (const auto known = TryFromJson<FileSum>(TryReadFile(note).value_or("")); known && known->state == state)
        return known->md5;

    const std::string md5 = Utils::Md5::ComputeFile(path);
    try {
        // Written in place, without waiting for the disk: a torn note isn't JSON, and only costs a new sum.
        if (!md5.empty() && StateOfFile(path) == state)
            OutputFile(note).Write(ToJson(FileSum{state, md5}));
    } catch (const Failure& failure) {
        Utils::Log::W(failure.what());
    }
    return md5;
}

} // namespace Varnoki
