/*
 * Drives the download of book packs from submission to the unpacked folder, with a backend that
 * can be told to fail in chosen ways. A pack is stored under its MD5 sum in the page's folder and
 * unpacked to data/<sum>. The outcome is "new" when the pack was fetched, "cached" when the stored
 * file served, and otherwise a message for the user. What is remembered between downloads, such as
 * file sums and the preference kept under the book's id, decides whether a request is made at all,
 * so many tests count requests.
 */
#include <filesystem>
#include <thread>

#include "engine/codec/md5.h"
#include "engine/storage/files.h"
#include "engine/storage/output_file.h"
#include "engine/storage/preferences.h"
#include "engine/web/curl_transfer.h"
#include "foundation/download/file_sums.h"
#include "tests/support/backend_test.h"
#include "tests/support/download_client.h"
#include "tests/support/zip_maker.h"

namespace Zelto {
namespace {

// The members depend on their order: file and info are built from page and md5, and md5 comes from
// serving a.zip, so that pack is there before a test begins.
struct PackDownload : BackendTest
{
    Ref<DownloadClient> page = DownloadClient::Make();
    const std::string md5 = Serve("a.zip", MakeZip({{"bookInfo.json", "first"}}));
    const std::string file = page->Folder() + "/" + md5, info = page->Folder() + "/data/" + md5 + "/bookInfo.json";

    std::string Serve(const std::string& pack, const std::string& bytes)
    {
        WriteFile(packsFolder + "/" + pack, bytes);
        return Md5Hex(bytes);
    }

    // Submits the pack and runs frames until the page has an outcome, be it success or an error
    // message.
    std::string Fetch(const std::string& pack, const std::string& sum, const std::string& id = "book")
    {
        page->Submit(id, pack, sum);
        EXPECT_TRUE(RunUntil([&] { return !page->outcome.empty(); }, 200));
        return page->outcome;
    }
};
using PackDownloadThreads = PackDownload;

TEST_F(PackDownload, FetchesOnceAndThenReuses)
{
    ASSERT_EQ(Fetch("a.zip", md5), "new");
    EXPECT_EQ(ReadFile(info), "first");
    EXPECT_GT(page->progress.size(), 3u);
    EXPECT_EQ(page->progress.front(), 0);
    EXPECT_EQ(page->progress.back(), 100);
    // adjacent_find looks for a neighbouring pair whose left value is greater or equal, so finding
    // none means that progress rose strictly from 0 to 100.
    EXPECT_EQ(std::ranges::adjacent_find(page->progress, std::greater_equal()), page->progress.end());

    TakeReceived();
    Preferences::Reload();
    // Unpacking again would put "first" back, so this text shows whether it happened.
    WriteFile(info, "not unpacked again");
    EXPECT_EQ(Fetch("a.zip", md5), "cached");
    EXPECT_EQ(page->progress, std::vector{100});
    EXPECT_EQ(ReadFile(info), "not unpacked again");
    EXPECT_THAT(TakeReceived(), testing::IsEmpty());
}

TEST_F(PackDownload, ASumIsRememberedUntilItsFileChanges)
{
    Fetch("a.zip", md5);
    // Other bytes behind the same size and time go unnoticed only if the file isn't read.
    const FileInfo before = InfoOfFile(file).value();
    // The file now has the wrong content but its old size, and the next line restores its old
    // write time.
    OutputFile(file).Write(std::string(before.size, 'x'));
    SetWriteTime(file, before.writeTicks);
    EXPECT_EQ(Fetch("a.zip", md5), "cached");
    // One millisecond is enough to make the remembered sum void. The file is then read, found not
    // to match, and fetched again.
    SetWriteTime(file, before.writeTicks + kTicksPerMillisecond);
    EXPECT_EQ(Fetch("a.zip", md5), "new");
}

TEST_F(PackDownload, ASumGoesWithAFileThatIsMoved)
{
    const std::string part = page->Folder() + "/a.part";
    WriteFile(part, "first");
    const FileInfo before = InfoOfFile(part).value();
    const std::string sum = Varnoki::RememberedMd5(part);
    // "first" and "other" both have five bytes, so with the time restored the change stays
    // unnoticed. The sum of "first" under the new path shows that the record was moved and not
    // worked out from the bytes.
    OutputFile(part).Write("other");
    SetWriteTime(part, before.writeTicks);
    Varnoki::MoveWithSum(part, file);
    EXPECT_EQ(Varnoki::KnownMd5(file), sum);
}

TEST_F(PackDownload, ANewEditionReplacesTheOldFile)
{
    Fetch("a.zip", md5);
    const std::string second = Serve("a.zip", MakeZip({{"bookInfo.json", "second"}}));
    EXPECT_EQ(Fetch("a.zip", second), "new");
    EXPECT_EQ(ReadFile(page->Folder() + "/data/" + second + "/bookInfo.json"), "second");
    // The file of the first edition goes once the second one is installed under the same id.
    EXPECT_FALSE(FileExists(file));
}

TEST_F(PackDownload, EachFailureSaysWhyInstallsNothingAndIsMendedByTheNextTry)
{
    const std::pair<std::string, std::string> cases[]{
        {"refuse", "Download failed: network error!"},
        {"cut", "Download failed: network error!"},
        {"stall", "Download failed: network error!"},
        {"status 404", "Download failed: http error!"},
        {"answer a", "Download failed: md5 is not match 0cc175b9c0f1b6a831c399e269772661 => " + md5}};
    for (const auto& [fault, message] : cases) {
        backend.Tell("fault /packs " + fault);
        EXPECT_EQ(Fetch("a.zip", md5), message) << fault;
        EXPECT_FALSE(Preferences::HasKey("book") || FileExists(info) || FileExists(file)) << fault;
        backend.Tell("mend");
    }
    // This pack arrives whole and with the right sum, and fails at unpacking because its entry
    // leads out of the folder. The stored file must go as well, or later tries would reuse it.
    const std::string broken = Serve("b.zip", MakeZip({{"../out", "x"}}));
    EXPECT_EQ(Fetch("b.zip", broken), "Failed to process file!");
    EXPECT_FALSE(FileExists(page->Folder() + "/" + broken));
    EXPECT_EQ(Fetch("a.zip", md5), "new");
}

TEST_F(PackDownload, GoesOnWhereItStoppedUnlessThePackHasChanged)
{
    const std::string first = MakeZip({{"bookInfo.json", std::string(100'000, '1')}}),
                      second = MakeZip({{"bookInfo.json", std::string(100'000, '2')}});
    const auto rangesAsked = [&] {
        std::vector<std::string> ranges;
        for (const Json& request : TakeReceived())
            ranges.push_back(FromJsonValue<std::string>(request["headers"]["Range"]));
        return ranges;
    };
    // The first attempt is cut after half of the pack. If the same pack is still served, one
    // request for the rest completes it. If it was replaced by second, the joined halves do not
    // match the new sum, and another request without a range fetches everything.
    for (const std::string& pack : {second, first}) {
        backend.Tell("fault /packs times 1 cut");
        Fetch("b.zip", Serve("b.zip", first));
        TakeReceived();
        EXPECT_EQ(Fetch("b.zip", Serve("b.zip", pack)), "new");
        const std::string rest = fmt::format("bytes={}-", first.size() / 2);
        EXPECT_EQ(rangesAsked(), pack == first ? std::vector{rest} : (std::vector<std::string>{rest, ""}));
    }

    // Killed when all had come, and before it was looked at.
    const std::string sum = Serve("c.zip", MakeZip({{"bookInfo.json", "whole"}}));
    WriteFile(page->Folder() + "/book.part", ReadFile(packsFolder + "/c.zip"));
    EXPECT_EQ(Fetch("c.zip", sum), "new");
    // The partial file is named after the id "book". Even though it is complete, one request is
    // made before it is accepted.
    EXPECT_EQ(rangesAsked().size(), 1u);
}

TEST_F(PackDownload, WithoutRoomThatIsSaidAndThePackNotFetchedAgain)
{
    // Reports a full disk until hasRoom is set, and then unpacks as usual. The flag is atomic
    // because Process may run on a worker thread.
    struct CrampedUnpacker : Varnoki::ZipFileProcessor
    {
        using ZipFileProcessor::ZipFileProcessor;
        std::atomic<bool> hasRoom = false;
        bool Process(const std::string& id, const std::string& path, bool isNewFile) override
        {
            if (!hasRoom)
                throw DiskFull("full");
            return ZipFileProcessor::Process(id, path, isNewFile);
        }
    };
    const auto unpacker = std::make_shared<CrampedUnpacker>(page->Folder() + "/data");
    page->processor = unpacker;
    EXPECT_EQ(Fetch("a.zip", md5), Varnoki::FileDownload::NO_ROOM);
    TakeReceived();
    EXPECT_EQ(Fetch("a.zip", md5), Varnoki::FileDownload::NO_ROOM);
    unpacker->hasRoom = true;
    // The pack was kept when unpacking failed, so this try counts as "cached" although it is the
    // first to unpack it. No request has been made since the first try.
    EXPECT_EQ(Fetch("a.zip", md5), "cached");
    EXPECT_EQ(ReadFile(info), "first");
    EXPECT_THAT(TakeReceived(), testing::IsEmpty());
}

TEST_F(PackDownload, AnAbsurdAnswerIsBrokenOffAndLeavesNothing)
{
    // Sets the limit to 1 MiB, so that an answer without end is broken off soon. The pack of 1 <<
    // 40 bytes below is far beyond it as well.
    CurlTransfer::sLargestFile = 1 << 20;
    backend.Tell("fault /packs times 1 endless 200");
    EXPECT_EQ(Fetch("a.zip", md5), "Download failed: network error!");
    // No tablet is full because a server states an absurd length.
    std::filesystem::resize_file(packsFolder + "/a.zip", 1ull << 40); // a hole, which takes no room
    EXPECT_EQ(Fetch("a.zip", md5), "Download failed: network error!");
    EXPECT_THAT(ListFiles(page->Folder()), testing::IsEmpty());
}

TEST_F(PackDownload, NamesFromTheBackendTouchNothingElse)
{
    Fetch("a.zip", md5);
    Preferences::SetInt("of-a-game", 4);
    // The id is also a key in the preferences and the sum a file name in the page's folder. The
    // cases are therefore ids that are empty, hold a path or belong to other settings, and sums
    // that are empty, lead elsewhere or equal the name of the data folder.
    const std::pair<std::string, std::string> cases[]{{"", md5},          {"service_host", md5},
                                                      {"of-a-game", md5}, {"other", ""},
                                                      {"other", ".."},    {"other", "../preferences.json"},
                                                      {"../a", md5},      {"other", "data"}};
    for (const auto& [id, sum] : cases)
        EXPECT_EQ(Fetch("a.zip", sum, id), "Download params are invalid!") << id << " " << sum;
    EXPECT_TRUE(FileExists(info));

    // The id's preference now names a file outside the page's folder. Fetching an id again
    // normally removes its old file, which must not happen to this one.
    Preferences::SetString("other", packsFolder + "/a.zip");
    Fetch("a.zip", "0", "other");
    EXPECT_TRUE(FileExists(packsFolder + "/a.zip"));
}

TEST_F(PackDownload, CancellingReplacingAndHidingSilenceIt)
{
    // Two frames let the download start, and the five seconds after the step would be enough for
    // it to finish.
    const auto outcomeAfter = [&](auto step) {
        page->Submit("book", "a.zip", md5);
        RunFrames(2);
        step();
        RunSeconds(5);
        return page->outcome;
    };
    EXPECT_EQ(outcomeAfter([&] { page->download->Cancel(); }), "");
    EXPECT_FALSE(FileExists(file));
    EXPECT_EQ(page->progress, std::vector{0});
    EXPECT_EQ(outcomeAfter([&] { page->SetActive(false), page->SetActive(true); }), "");
    EXPECT_FALSE(FileExists(file));
    const std::string url = HostResolver::Get().GetHost() + "/packs/a.zip";
    // Submitting again while the first download runs replaces it, and the outcome comes from the
    // second.
    EXPECT_EQ(outcomeAfter([&] { page->download->Submit("book", url, md5, page.get()); }), "new");
}

TEST_F(PackDownloadThreads, FramesGoOnWhileAPackIsProcessedAndThePageMayComeBack)
{
    // Holds the first worker inside Process until a second one has entered. The first page is thus
    // destroyed while its pack is still being processed.
    struct HeldUnpacker : Varnoki::ZipFileProcessor
    {
        using ZipFileProcessor::ZipFileProcessor;
        std::atomic<int> entered = 0;
        bool Process(const std::string& id, const std::string& path, bool isNewFile) override
        {
            for (++entered; entered < 2;)
                std::this_thread::yield();
            return ZipFileProcessor::Process(id, path, isNewFile);
        }
    };
    const auto unpacker = std::make_shared<HeldUnpacker>(page->Folder() + "/data");
    Clock::FollowWall();
    for (const int visit : {1, 2}) {
        page->object().Destroy();
        page = DownloadClient::Make();
        page->processor = unpacker;
        page->Submit("book", "a.zip", md5);
        // Waits until this visit's worker is in Process: entered reaches 1 on the first visit and
        // 2 on the second, which releases both. An early outcome also ends the wait, so a failure
        // cannot hang it.
        while (unpacker->entered < visit && page->outcome.empty())
            RunFrame(0);
    }
    while (page->outcome.empty() || unpacker.use_count() > 3) // the first worker must have let go, too
        RunFrame(0);
    // The first page's download had already put the pack in place, so the second page had nothing
    // to fetch.
    EXPECT_EQ(page->outcome, "cached");
    EXPECT_EQ(ReadFile(info), "first");
}

} // namespace
} // namespace Zelto
