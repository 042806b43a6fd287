#include "foundation/download/discard.h"

#include <mutex>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/answers.h"
#include "foundation/log/log.h"

namespace Varnoki {
namespace {

constexpr const char* kBinFolder = "/.discarded";

/// Also takes what a run that was killed has left there.
void EmptyBin(const std::string& bin)
{
    static std::mutex emptying;
    const std::lock_guard turn(emptying);
    for (const auto& paths : {ListFiles(bin), ListFolders(bin)})
        for (const std::string& path : paths)
            DeletePath(path);
}

} // namespace

void Discard(const std::string& path)
{
    const std::string bin = DataFolder() + kBinFolder;
    std::string place;
    for (int number = 0; place.empty() || FileExists(place) || FolderExists(place); ++number)
        place = fmt::format("{}/{}", bin, number);
    MovePath(path, place);
    RunInBackground([bin] { Guarded([&] { EmptyBin(bin); }); });
}

} // namespace Varnoki
