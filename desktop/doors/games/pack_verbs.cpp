#include <algorithm>

#include "desktop/play/verb.h"
#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"

namespace desk {
namespace {

void SpoilInstalledPacks(Words& words)
{
    using namespace engine;
    const std::string name = words.Text();
    std::optional<std::string> text;
    if (!words.Done())
        text = words.Take("from") ? ReadFile(words.File()) : words.Rest();

    bool hasFound = false;
    std::vector<std::string> folders = ListFolders(DataFolder());
    std::ranges::copy(ListFolders(DataFolder() + "/card"), std::back_inserter(folders));
    for (const std::string& series : folders)
        for (const std::string& pack : ListFolders(series + "/data"))
            if (const std::string file = pack + "/" + name; FileExists(file)) {
                hasFound = true;
                text ? WriteFile(file, *text) : DeletePath(file);
            }
    if (!hasFound)
        Fail("No installed pack has a file {}", name);
}

const Verb kPackSpoil{"pack spoil", "FILE [TEXT | from FILE]",
                      "deletes a file of the installed packs, of any series, or replaces it by the text", Verb::Setting,
                      SpoilInstalledPacks};

} // namespace
} // namespace desk
