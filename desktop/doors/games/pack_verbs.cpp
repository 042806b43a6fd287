/*
 * Spoils the same file in the installed packs that have it: collects the paths first, then leaves
 * deleting or replacing to SpoilFiles, which reads the remaining words.
 */
#include <algorithm>

#include "desktop/doors/games/packs.h"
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
    std::vector<std::string> found, folders = ListFolders(DataFolder());
    // Series lie both directly in the data folder and one level deeper, under "card".
    std::ranges::copy(ListFolders(DataFolder() + "/card"), std::back_inserter(folders));
    for (const std::string& series : folders)
        for (const std::string& pack : ListFolders(series + "/data"))
            if (const std::string file = pack + "/" + name; FileExists(file))
                found.push_back(file);
    // A mistyped name fails here instead of passing with nothing spoilt.
    if (found.empty())
        Fail("No installed pack has a file {}", name);
    SpoilFiles(found, words);
}

const Verb kPackSpoil{"pack spoil", "FILE [TEXT | from FILE]",
                      "deletes a file of the installed packs, of any series, or replaces it by the text", Verb::Setting,
                      SpoilInstalledPacks};

} // namespace
} // namespace desk
