/*
 * Unpacks archives made in memory and checks the resulting folder, the errors logged and what is
 * left on disk. Each archive is written to the cache folder as pack.zip and unpacked to
 * books/pack, a folder named after the archive. An existing folder may be kept for an old file but
 * is replaced for a new one. When unpacking fails, neither the target nor any half-finished work
 * may remain.
 */
#include "foundation/download/zip_file_processor.h"

#include <filesystem>

#include <gmock/gmock.h>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/recording_host.h"
#include "tests/support/temporary_folders.h"
#include "tests/support/zip_maker.h"

namespace Varnoki {
namespace {

struct Unpacking : testing::Test
{
    // Has to come before output, whose initial value is taken from DataFolder().
    TemporaryFolders folders;
    RecordingHost host;
    std::string output = DataFolder() + "/books", target = output + "/pack";

    bool Process(const std::string& zip, bool isNewFile)
    {
        WriteFile(CacheFolder() + "/pack.zip", zip);
        return ZipFileProcessor(output).Process("book", CacheFolder() + "/pack.zip", isNewFile);
    }
};

TEST_F(Unpacking, KeepsAFolderOnlyForAnOldFileAndWithAFileOfItsOwn)
{
    const std::string zip = MakeZip({{"bookInfo.json", "{}"}, {"empty/"}, {"1/deep/page.txt", "page"}});
    // Stands for the remains of an interrupted run; the check of ListFolders(output) below expects
    // them to be gone.
    WriteFile(output + "/.unpacking/new/left-by-a-crash", "");
    // A target without a file directly in it does not count as unpacked, so the archive is
    // processed even though isNewFile is false.
    WriteFile(target + "/only/a-subfolder", "");
    ASSERT_TRUE(Process(zip, false));
    EXPECT_THAT(ListFiles(target), testing::ElementsAre(target + "/bookInfo.json"));
    EXPECT_THAT(ListFolders(target), testing::ElementsAre(target + "/1", target + "/empty"));
    EXPECT_THAT(ListFolders(output), testing::ElementsAre(target));

    // The target now has bookInfo.json of its own, so the old file leaves this change alone and
    // the new file overwrites it.
    WriteFile(target + "/1/deep/page.txt", "touched");
    ASSERT_TRUE(Process(zip, false));
    EXPECT_EQ(ReadFile(target + "/1/deep/page.txt"), "touched");
    ASSERT_TRUE(Process(zip, true));
    EXPECT_EQ(ReadFile(target + "/1/deep/page.txt"), "page");
    EXPECT_THAT(host.errors, testing::IsEmpty());
}

TEST_F(Unpacking, TheSecondPassTakesAnUntidyArchive)
{
    ASSERT_TRUE(Process(MakeZip({{"twice", "first"}, {"twice", "last"}}), true));
    EXPECT_EQ(ReadFile(target + "/twice"), "last");
    // The first pass fails on the repeated name and logs it. The second lets the later entry win,
    // and the whole still counts as success.
    EXPECT_EQ(host.errors.size(), 1u);
}

TEST_F(Unpacking, ABadArchiveSaysWhyAndLeavesNothing)
{
    const auto with = [](ZipItem item) { return MakeZip({{"fine.txt", "fine"}, item}); };
    const std::string good = with({"page", std::string(1000, 'p')});
    std::string flipped = good;
    // A local header takes 30 bytes before the name, and std::size counts the closing zero of
    // "fine.txt" as well. Byte 39 is thus the second one behind the name, so the entry's content
    // is damaged while the archive can still be opened.
    flipped[30 + std::size("fine.txt")] ^= 1;

    // The first bomb is caught by the size it states. The second states 10 bytes but holds 1 MiB,
    // so it has to be stopped while unpacking. The halved archive has lost the directory that a
    // ZIP file keeps at its end.
    const std::pair<std::string, std::string> cases[]{
        {with({"../../../../escaped", "x"}), "leads out of its folder"},
        {with({"a/../../escaped", "x"}), "leads out of its folder"},
        {with({folders.Root() + "/escaped", "x"}), "leads out of its folder"},
        {with({"..\\escaped", "x"}), "leads out of its folder"},
        {with({.name = "link", .bytes = folders.Root(), .isLink = true}), "is a link"},
        {with({.name = "bomb", .statedSize = 4'000'000'000}), "would unpack to more than 256 MB"},
        {with({.name = "hidden bomb", .bytes = std::string(1 << 20, '0'), .statedSize = 10}), "Failed to unzip file!"},
        {with({"fine.txt/below a file", "x"}), "Cannot make the folder"},
        {flipped, "Failed to unzip file!"},
        {good.substr(0, good.size() / 2), "cannot be opened"},
        {"", "cannot be opened"},
    };
    for (const auto& [zip, reason] : cases) {
        SCOPED_TRACE(reason);
        // A folder from an earlier unpacking must go too when a new file turns out bad; the count
        // below leaves no room for it.
        WriteFile(target + "/from-before", "");
        EXPECT_FALSE(Process(zip, true));
        EXPECT_THAT(std::exchange(host.errors, {}), testing::ElementsAre(testing::_, testing::HasSubstr(reason)));
        // "data", "data/books", "cache" and the archive.
        EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folders.Root()), {}), 4);
    }
}

} // namespace
} // namespace Varnoki
