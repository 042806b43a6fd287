/*
 * Checks how a book's pack is fetched, unpacked, put in place of an older one and cleared away. A
 * test offers a zip through the backend's pack folder and the catalogue, starts the download page
 * and waits for one of its callbacks or its failure panel. The pack's MD5 sum ties it together: it
 * names the unpacked folder and the file in the book cache, and is remembered in the preferences
 * under the book's name. Changing one byte of a pack therefore makes a new edition.
 */
#include "games/draw/data/resource_download_page.h"

#include <filesystem>

#include "engine/codec/md5.h"
#include "engine/scene/scene.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "engine/web/curl_transfer.h"
#include "foundation/app/host_values.h"
#include "games/draw/data/game_data_manager.h"
#include "shell/kit/toast.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"
#include "tests/support/zip_maker.h"

namespace Zelto::Draw {
namespace {

struct DrawDownload : BackendTest
{
    GameDataManager& data = GameDataManager::GetInstance();
    const Ref<ResourceDownloadPage> page =
        Scene::Build("Map [Canvas]\n  Page use=Draw/Pages/ResourceDownloadPage hidden")
            ->Get<ResourceDownloadPage>("Page");
    // Empty until one of the two callbacks has run; Launch clears it for the next attempt.
    std::string outcome;

    /// Puts these bytes into the catalogue as the book's pack, and gives the folder that they are unpacked into.
    std::string OfferBytes(const std::string& book, const std::string& zip)
    {
        WriteFile(packsFolder + "/" + book + ".zip", zip);
        std::vector<BookPayload> books = data.GetBookPayloads();
        // The old entry goes first, so the catalogue has one pack per book.
        std::erase_if(books, [&](const BookPayload& old) { return old.book_name == book; });
        books.push_back({book, "", "https://api.zelto.test/packs/" + book + ".zip", Md5Hex(zip)});
        data.SetGamePayload(books);
        return data.GetResourceCacheDir() + "/" + Md5Hex(zip);
    }

    std::string Offer(const std::string& book, const std::string& pageType = "first")
    {
        // The book's name and page type are part of the bytes, so different books or types get
        // different sums and folders.
        return OfferBytes(book, MakeZip({{"bookInfo.json", R"({"pagesList": ["1", "2"]})"},
                                         {"1/label.json", ToJson(BookPage{.pageImage = book, .pageType = pageType})}}));
    }

    void Launch(const std::string& book)
    {
        outcome.clear();
        page->Launch(book, {this, [this] { outcome = "installed"; }}, {this, [this] { outcome = "given up"; }});
    }

    std::string Await()
    {
        // A failure calls neither callback; it shows this panel and leaves the page open for the
        // child to choose. So the page must be active exactly as long as the outcome is empty.
        const Ref<Object> failurePanel = page->Get("ResourceLoadFailed");
        RunUntil([&] { return !outcome.empty() || failurePanel->IsActive(); });
        EXPECT_EQ(page->IsActive(), outcome.empty());
        return outcome.empty() ? "failed" : outcome;
    }

    std::string Fetch(const std::string& book) { return Launch(book), Await(); }
};

TEST_F(DrawDownload, ANewPackTakesTheOldOnesPlace)
{
    const std::string oldFolder = Offer("draw_1");
    EXPECT_FALSE(data.IsBookResourceDownloaded("draw_1"));
    ASSERT_EQ(Fetch("draw_1"), "installed");
    EXPECT_THAT(TakeEvents(), testing::Contains(testing::StartsWith("detective_map_download_success")));
    EXPECT_TRUE(data.IsBookResourceDownloaded("draw_1"));
    data.SetGameBook("draw_1");
    EXPECT_EQ(data.GetGameType("1"), "first");

    const std::string sum = FileNameOf(Offer("draw_1", "second"));
    // The book is still unpacked, but its sum is no longer the one in the catalogue.
    EXPECT_FALSE(data.IsBookResourceDownloaded("draw_1"));
    ASSERT_EQ(Fetch("draw_1"), "installed");
    // The book is not set again here: installing must itself drop the pages kept from the old
    // edition.
    EXPECT_EQ(data.GetGameType("1"), "second");
    EXPECT_FALSE(FolderExists(oldFolder));
    // Reading the preferences afresh shows that the sum was stored and not just held in memory.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetString("draw_1-md5"), sum);

    // The file keeps its name, but its bytes no longer give that sum.
    WriteFile(data.GetBookCacheDir() + "/" + sum, "damaged");
    EXPECT_FALSE(data.IsBookResourceDownloaded("draw_1"));
}

TEST_F(DrawDownload, TheOldPackIsPlayedUntilTheNewOneIsWhole)
{
    // Opens the book as for playing and tells both the outcome and the edition that is then read.
    // With an old pack at hand a failed download still ends as "installed".
    const auto open = [&] {
        outcome.clear();
        page->Ensure("draw_1", {this, [this] { outcome = "installed"; }}, {this, [this] { outcome = "given up"; }});
        const std::string result = Await();
        data.SetGameBook("draw_1");
        return result + " " + data.GetGameType("1");
    };
    const std::string first = Offer("draw_1");
    EXPECT_EQ(open(), "installed first");
    const std::string second = Offer("draw_1", "second");
    for (const char* fault : {"refuse", "cut", "status 500", "answer lies"}) {
        backend.Tell(fmt::format("fault /packs times 2 {}", fault));
        EXPECT_EQ(open(), "installed first") << fault;
        backend.Tell("mend");
    }

    // Who could make room for the new one hears of it.
    CurlTransfer::sLargestFile = UINT64_MAX;
    // The pack grows to 1 GiB more than the disk has free. The limit on file size is lifted
    // before, so that it is the lack of room that stops the download.
    std::filesystem::resize_file(packsFolder + "/draw_1.zip",
                                 std::filesystem::space(DataFolder()).available + (1ull << 30));
    EXPECT_EQ(open(), "installed first");
    EXPECT_TRUE(Scene::All<Toast>().at(0)->IsActive());
    // Writes the proper pack back over the enlarged one. The same bytes give the same sum, hence
    // the same folder as before.
    ASSERT_EQ(Offer("draw_1", "second"), second);

    // Too slow to wait for, it comes while the child plays. Until she has done, nothing changes under her hands.
    backend.Tell("fault /packs times 1 slow 400");
    EXPECT_EQ(open(), "installed first");
    EXPECT_EQ(open(), "installed first");
    RunSeconds(401);
    // The new edition is unpacked beside the old one, and even emptying the page cache does not
    // switch the open book over to it.
    EXPECT_TRUE(FolderExists(second));
    data.CleanPayloadCache(std::nullopt);
    EXPECT_EQ(data.GetGameType("1"), "first");

    // An edition that never came into use goes, too.
    const std::string third = Offer("draw_1", "third");
    backend.Tell("fault /packs times 1 slow 20");
    EXPECT_EQ(open(), "installed first");
    // After the reset no book is in use, so the first and second editions can both go once the
    // third has arrived.
    data.Reset();
    RunSeconds(20);
    EXPECT_THAT(ListFolders(data.GetResourceCacheDir()), testing::ElementsAre(third));
    EXPECT_THAT(ListFiles(data.GetBookCacheDir()), testing::SizeIs(1));
    EXPECT_EQ(open(), "installed third");
}

TEST_F(DrawDownload, AfterTheCacheWasEmptiedThePackIsSummedOnAWorkerAndNotFetchedAgain)
{
    Offer("draw_1");
    ASSERT_EQ(Fetch("draw_1"), "installed");
    DeletePath(CacheFolder());
    // With the pack gone from the server as well, success can only come from what is already
    // unpacked.
    DeletePath(packsFolder + "/draw_1.zip");

    EXPECT_FALSE(data.IsBookResourceDownloaded("draw_1"));
    EXPECT_EQ(Fetch("draw_1"), "installed");
    EXPECT_TRUE(data.IsBookResourceDownloaded("draw_1"));
}

TEST_F(DrawDownload, AStoredSumThatIsNoFileNameDeletesNothing)
{
    Offer("draw_2");
    Fetch("draw_2");
    // Taken as the name of an old folder, any of these would point at the folder of packs or
    // outside it, and deleting that would take more than draw_1. The installed draw_2 serves as
    // the witness.
    for (const char* stored : {"", ".", "..", "../data"}) {
        Preferences::SetString("draw_1-md5", stored);
        // A different page type in each round makes a new edition, so there is an old one to
        // replace each time.
        Offer("draw_1", stored);
        EXPECT_EQ(Fetch("draw_1"), "installed");
        EXPECT_TRUE(data.IsBookResourceDownloaded("draw_2")) << stored;
    }
}

TEST_F(DrawDownload, ABadPackOrAnUnknownBookFailsAndCanBeLeftOrTriedAgain)
{
    EXPECT_EQ(Fetch("draw_1"), "failed") << "not in the catalogue";
    TapOn("BackHomeButton");
    EXPECT_EQ(Await(), "given up");

    // The second zip has an entry that climbs out of its folder, and the pack as a whole is
    // refused for it.
    for (const std::string& zip : {std::string("no zip"), MakeZip({{"bookInfo.json", "{}"}, {"../../out", "x"}})}) {
        OfferBytes("draw_1", zip);
        EXPECT_EQ(Fetch("draw_1"), "failed");
        EXPECT_FALSE(data.IsBookResourceDownloaded("draw_1"));
    }
    EXPECT_FALSE(Preferences::HasKey("draw_1-md5"));

    // The good pack enters the catalogue only now. The button starts over without another Launch,
    // so the book and callbacks of the failed attempt still apply.
    Offer("draw_1");
    TapOn("ReloadButton");
    EXPECT_EQ(Await(), "installed");
}

TEST_F(DrawDownload, HidingThePageEndsItsDownload)
{
    Offer("draw_1");
    Launch("draw_1");
    // A few frames let the download begin, so that hiding the page has something to end.
    RunFrames(3);
    page->SetActive(false);
    RunSeconds(5);
    // Neither callback may run, even with time enough to finish.
    EXPECT_EQ(outcome, "");
    EXPECT_FALSE(Preferences::HasKey("draw_1-md5"));
}

TEST_F(DrawDownload, WhereRoomIsShortOneChapterIsKeptBesideTheCommonBook)
{
    const auto installedAfter = [&](const std::string& book) {
        Offer(book);
        EXPECT_EQ(Fetch(book), "installed");
        std::string installed;
        for (const char* id : {"draw_1", "draw_2", "draw_3", "draw_common"})
            installed += data.IsBookResourceDownloaded(id) ? id + 4 : "";
        // Skips the four letters of "draw", so draw_1 and draw_2 together read "_1_2".
        return installed;
    };
    installedAfter("draw_1");
    EXPECT_EQ(installedAfter("draw_2"), "_1_2");
    // From here on this channel value makes room count as short. The common book pushes nobody
    // out, but the next chapter removes both earlier ones.
    HostValues::CHANNEL = "011";
    EXPECT_EQ(installedAfter("draw_common"), "_1_2_common");
    EXPECT_EQ(installedAfter("draw_3"), "_3_common");
    EXPECT_EQ(ListFolders(data.GetResourceCacheDir()).size(), 2u);
    EXPECT_EQ(ListFiles(data.GetBookCacheDir()).size(), 2u);

    // Taken from under a worker, the rest of its pack would be put in place as if it were all.
    const std::string unfinished = data.GetResourceCacheDir() + "/.unpacking/new/first page";
    WriteFile(unfinished, "");
    // Starting a download clears old packs away but has to leave the folder in which a worker may
    // be unpacking.
    Launch("draw_1");
    EXPECT_TRUE(FileExists(unfinished));
}

} // namespace
} // namespace Zelto::Draw
