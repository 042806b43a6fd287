// zelto-content ROOT: turns the sources of a checkout into what the app loads. See docs/content.md.

#include <fcntl.h>
#include <sys/file.h>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/job.h"
#include "tools/content/frame/update.h"
#include "tools/content/packing/packing.h"
#include "tools/content/pages/pages.h"
#include "tools/content/puppets/puppets.h"
#include "tools/content/speech/hearing.h"
#include "tools/content/speech/voices.h"

namespace content {
namespace {

constexpr const char* kContent = "build/content";
constexpr const char* kPacks = "build/packs";
constexpr const char* kCatalogue = "build/packs/catalogue.json";
constexpr const char* kRecords = "build/content-records";

// Outputs keep the folders of their sources: from "assets/App/sky.svg" the 6 + 1 characters of
// "assets/" are cut, "App" remains, and the outputs go to build/content/App.
void AddTree(std::vector<Target>& targets, const std::string& sources, const fs::path& outputs)
{
    // Needs no keeping, since the trees are listed afresh on every run.
    Job::Inputs unused;
    for (const std::string& source : FindSources(sources, unused))
        targets.push_back({source, outputs / fs::path(source.substr(sources.size() + 1)).parent_path()});
}

bool MakeEverything()
{
    // ./run and ./test may be started side by side. The lock ends with the process.
    fs::create_directories(kRecords);
    // Waits until another run has finished. The descriptor is left open on purpose, because
    // closing it would give up the lock; O_CLOEXEC keeps it from programs that are started from
    // here.
    flock(open(kRecords, O_RDONLY | O_CLOEXEC), LOCK_EX);

    std::vector<Target> targets;
    AddTree(targets, "assets", kContent);
    AddTree(targets, "tests/assets", fs::path(kContent) / "Tests");
    std::vector<std::string> books = NamesIn("packs");
    std::erase_if(books,
                  [](const std::string& name) { return IsOnlyIncluded(name) || !fs::is_directory("packs/" + name); });
    // The pack file alone stands for its book, and the packs of all books land side by side in one
    // folder.
    for (const std::string& book : books)
        targets.push_back({fs::path("packs") / book / kPackFile, kPacks});

    // All targets go through one call, so that clashes between the trees are found. After a
    // mistake nothing is swept away and the catalogue stays as it was, but targets that went well
    // have their records and need not be made again.
    std::optional<Paths> made = Update(targets, kRecords);
    if (!made)
        return false;
    WriteFile(kCatalogue, CatalogueOf(books, kPacks));
    // The catalogue belongs to no target, so Update doesn't know it. Without this line the sweep
    // of kPacks would remove it.
    made->insert(kCatalogue);
    for (const char* folder : {kContent, kPacks, kRecords})
        RemoveAllBut(*made, folder);
    return true;
}

} // namespace
} // namespace content

int main(int count, char** arguments)
{
    // Besides ROOT alone, every form has at least two more arguments. Only a count of 2 or of 4
    // and more gets past here, so below the first return arguments[2] and arguments[3] exist.
    if (count != 2 && count < 4) {
        fmt::print(
            stderr,
            "Usage: zelto-content ROOT\nMakes ROOT/build/content and ROOT/build/packs.\n"
            "Or: zelto-content ROOT SOURCE.puppet|.page OUT.png [ANIMATION...]\nDraws a contact sheet.\n"
            "Or: zelto-content ROOT --pinyin TABLE.voices|.page\nPrints how its sentences are spoken.\n"
            "Or: zelto-content ROOT --hear FOLDER\nListens to all clips below it, and fails if one has a fault.\n");
        return 2;
    }
    try {
        // The paths in this program start at the root, and so do those given on the command line
        // after ROOT. If the folder cannot be entered, this throws and ends in the message below.
        std::filesystem::current_path(arguments[1]);
        if (count == 2)
            return content::MakeEverything() ? 0 : 1;
        if (arguments[2] == std::string_view("--hear"))
            return content::TellFaultsHeardIn(arguments[3]) ? 0 : 1;
        const auto isPage = [](std::string_view source) { return source.ends_with(".page"); };
        if (arguments[2] == std::string_view("--pinyin"))
            fmt::print("{}", (isPage(arguments[3]) ? content::ListingOfPage : content::ListingOfVoices)(arguments[3]));
        else if (isPage(arguments[2]))
            content::WriteFile(arguments[3], content::ProofOfPage(arguments[2]));
        else
            content::WriteFile(arguments[3], content::ContactSheet(arguments[2], {arguments + 4, arguments + count}));
    } catch (const std::exception& exception) {
        // Exit status 1 means that something failed, 2 that the command line was wrong.
        fmt::print(stderr, "{}\n", exception.what());
        return 1;
    }
}
