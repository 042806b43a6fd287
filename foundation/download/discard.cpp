#include "foundation/download/discard.h"

#include <mutex>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/answers.h"
#include "foundation/log/log.h"

namespace Varnoki {
namespace {

std::string Bin()
{
    return DataFolder() + "/.discarded";
}

} // namespace

void Discard(const std::string& path)
{
    std::string place;
    for (int number = 0; place.empty() || FileExists(place) || FolderExists(place); ++number)
        place = fmt::format("{}/{}", Bin(), number);
    if (FileExists(path) || FolderExists(path))
        MovePath(path, place);
    DeleteDiscarded();
}

void DeleteDiscarded()
{
    static std::mutex deleting;
    RunInBackground([bin = Bin()] {
        const std::lock_guard turn(deleting);
        for (const auto& paths : {ListFiles(bin), ListFolders(bin)})
            for (const std::string& path : paths)
                Guarded([&] { DeletePath(path); });
    });
}

} // namespace Varnoki
