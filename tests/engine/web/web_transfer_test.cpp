/*
 * Runs web transfers against a local backend that is told which faults to show, and checks
 * outcome, status, duration, the saved file and what the backend received. Tests of the first
 * fixture run on the engine's own clock, so that even a limit of 45 s can be checked to the
 * millisecond. The second fixture lets the clock follow the wall, for what depends on real
 * threads: giving up, blocking waits and real time limits. A fault has to be set before the
 * transfer that should meet it is created.
 */
#include "engine/web/web_transfer.h"

#include <chrono>
#include <filesystem>
#include <list>
#include <thread>

#include <dlfcn.h>
#include <netdb.h>

#include "engine/storage/files.h"
#include "engine/storage/output_file.h"
#include "engine/web/curl_transfer.h"
#include "tests/support/backend_test.h"

constexpr std::string_view kNameNobodyKnows = "mute.zelto.test";

/// Stands before the system's own: the name servers keep silent about that name, as behind a router without a line.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found)
{
    // RTLD_NEXT finds the next definition after this one, which is the system's; a plain call by
    // name would come back here. The static keeps the result, so the search is made once.
    static const auto sSystems = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // The name may be null, as getaddrinfo allows when a service is given, and a string_view must
    // not be compared with a null pointer.
    if (name && name == kNameNobodyKnows)
        std::this_thread::sleep_for(std::chrono::seconds(20));
    return sSystems(name, service, hints, found);
}

namespace engine {
namespace {

using testing::ElementsAre;

const std::string kSite = "https://api.zelto.test";

class Web : public Zelto::BackendTest
{
protected:
    Web() { WriteFile(packsFolder + "/pack.zip", pack); }

    // Runs frames until the transfer is done and returns a copy of its reply. The limit of 200
    // lies above the longest answer asked for here, 100 s; a transfer still running then fails the
    // check, and Reply throws.
    static WebReply Fetch(WebRequest request)
    {
        const WebTransfer transfer(std::move(request));
        EXPECT_TRUE(RunUntil([&] { return transfer.IsDone(); }, 200));
        return transfer.Reply();
    }

    // 3,145,728 letters and a different ending, so a body that lacks its last bytes cannot pass
    // for the whole.
    const std::string pack = std::string(3 << 20, 'p') + "end";
    const std::string packUrl = kSite + "/packs/pack.zip";
    const std::string target = DataFolder() + "/new/folder/pack";
};

TEST_F(Web, ADownloadShowsItsProgressAndEndsInAFixedFrame)
{
    const WebTransfer transfer({.url = packUrl + "?token=secret", .saveAs = target});
    // The download takes 30 frames: after 15 it stands at one half, after 29 it is still open, and
    // the next one ends it.
    RunFrames(15);
    EXPECT_NEAR(transfer.Progress(), 0.5, 1e-4);
    RunFrames(14);
    EXPECT_FALSE(transfer.IsDone());
    EXPECT_THROW(transfer.Reply(), Failure);
    RunFrames(1);

    ASSERT_TRUE(transfer.IsDone());
    EXPECT_TRUE(transfer.Reply().IsOk());
    EXPECT_EQ(transfer.Progress(), 1);
    EXPECT_TRUE(ReadFile(target) == pack);
    // The trace names the path without the query, so the token in the address does not get into
    // it.
    EXPECT_THAT(TakeTrace(), ElementsAre("web GET /packs/pack.zip", "web 200 /packs/pack.zip"));
}

TEST_F(Web, TellsTheOutcomesApart)
{
    const struct
    {
        // With no time limit in the request, 45 s applies: an answer after 44 s still counts,
        // while one due after 4000 s is given up at 45. A fault for one request ends with its case
        // and does not reach the next.
        const char* fault;
        WebOutcome outcome;
        double seconds;
    } cases[] = {
        {"status 503", WebOutcome::Answered, 0.05}, {"refuse", WebOutcome::NetworkError, 0.05},
        {"cut", WebOutcome::NetworkError, 0.05},    {"huge", WebOutcome::Unfinished, 0.05},
        {"slow 44", WebOutcome::Answered, 44},      {"slow 4000", WebOutcome::NetworkError, 45},
    };
    for (const auto& [fault, outcome, seconds] : cases) {
        SCOPED_TRACE(fault);
        backend.Tell(fmt::format("fault /packs times 1 {}", fault));
        const double began = Clock::RealTime();
        const WebReply reply = Fetch({.url = packUrl});
        EXPECT_EQ(reply.outcome, outcome);
        EXPECT_EQ(reply.error.empty(), outcome == WebOutcome::Answered);
        EXPECT_TRUE(reply.body.empty() || outcome == WebOutcome::Answered);
        EXPECT_NEAR(Clock::RealTime() - began, seconds, 1e-3);
    }
}

TEST_F(Web, AFileMayTakeLongAndIsGoneOnWithButNotWaitedForInVain)
{
    // For a saved file the limit counts the time without progress, not the whole: the stalled
    // transfer ends after 45 s, while the one below that is slow for 100 s completes. With goesOn
    // the part already on disk is kept and the next request asks for the rest.
    const WebRequest request{.url = packUrl, .timeLimit = 45, .saveAs = target, .goesOn = true};
    const double began = Clock::RealTime();
    backend.Tell("fault /packs times 1 stall");
    EXPECT_EQ(Fetch(request).outcome, WebOutcome::NetworkError);
    EXPECT_NEAR(Clock::RealTime() - began, 45, 1e-3);
    const std::int64_t half = InfoOfFile(target).value().size;
    EXPECT_GT(half, 0);

    backend.Tell("fault /packs times 1 status 500");
    EXPECT_EQ(Fetch(request).status, 500);
    // The body of an error must not be appended to the part that is kept, or the resumed file
    // would be spoilt.
    EXPECT_EQ(InfoOfFile(target).value().size, half);

    TakeReceived();
    backend.Tell("fault /packs times 1 slow 100");
    EXPECT_EQ(Fetch(request).status, 206);
    EXPECT_TRUE(ReadFile(target) == pack);
    EXPECT_EQ(TakeReceived().at(0)["headers"]["Range"].AsString(), fmt::format("bytes={}-", half));
    // The file is complete, so the range asked for begins at its end, and the server has nothing
    // to give for it.
    EXPECT_EQ(Fetch(request).status, 416);

    // These 17 bytes are asked to be continued, but status 200 brings the whole file. It has to
    // replace them; the 9 new bytes would otherwise stand behind or within the old ones.
    WriteFile(target, "from another host");
    backend.Tell("fault /packs times 1 answer all of it");
    EXPECT_EQ(Fetch(request).status, 200);
    EXPECT_EQ(ReadFile(target), "all of it");
}

TEST_F(Web, AnErrorPageIsNotRead)
{
    for (const std::string& file : {std::string(), target}) {
        // The page has no end, so the transfer can be done only if it stops at the status.
        backend.Tell("fault /packs times 1 endless 404");
        const WebReply reply = Fetch({.url = packUrl, .saveAs = file});
        EXPECT_EQ(reply.outcome, WebOutcome::Answered);
        EXPECT_EQ(reply.status, 404);
        EXPECT_FALSE(FileExists(target));
    }
}

TEST_F(Web, AFileForWhichThereIsNoRoomIsNotFetched)
{
    // Lifts the limit on the size of a file, so that it is the lack of room that ends the
    // transfer.
    CurlTransfer::sLargestFile = UINT64_MAX;
    const std::uint64_t room = std::filesystem::space(DataFolder()).available;
    std::filesystem::resize_file(packsFolder + "/pack.zip", room + (1ull << 30)); // Mostly a hole, which takes none.
    EXPECT_EQ(Fetch({.url = packUrl, .saveAs = target}).outcome, WebOutcome::DiskFull);
    EXPECT_EQ(InfoOfFile(target).value().size, 0);

    // On Linux, a write to this device fails as if the disk were full.
    EXPECT_THROW(OutputFile("/dev/full").Write("x"), DiskFull);
}

TEST_F(Web, AFileThatCannotBeWrittenLeavesTheTransferUnfinished)
{
    WriteFile(DataFolder() + "/new", "a file where the folder should be");
    EXPECT_EQ(Fetch({.url = packUrl, .saveAs = target}).outcome, WebOutcome::Unfinished);
}

TEST_F(Web, RefusesPeersThatItDoesNotTrustAndAddressesThatAreNotOfTheWeb)
{
    // Kept to be put back after the loop. The last fetch then succeeds, which shows that the
    // refusals came from the settings and addresses.
    const WebSettings good = Zelto::GetBuildSettings().web;
    const desk::LocalBackend stranger({.folder = CacheFolder() + "/stranger"});
    const std::pair<WebSettings, std::string> cases[] = {
        {{stranger.CertificateFile(), good.connectTo}, packUrl},
        {{"", good.connectTo}, packUrl},
        {good, "https://another-name.example/packs/pack.zip"},
        {{}, "file://" + packsFolder + "/pack.zip"},
    };
    for (const auto& [settings, url] : cases) {
        SetWebSettings(settings);
        EXPECT_EQ(Fetch({.url = url}).outcome, WebOutcome::NetworkError) << url;
    }
    EXPECT_TRUE(TakeReceived().empty());

    SetWebSettings(good);
    EXPECT_TRUE(Fetch({.url = packUrl}).IsOk());
}

TEST_F(Web, WhatARequestTellsItsHostGoesToNoOther)
{
    const WebRequest question{.url = kSite + "/api", .method = WebMethod::Post, .body = "session"};
    backend.Tell("fault /api times 1 redirect https://log.zelto.test/product");
    EXPECT_EQ(Fetch(question).outcome, WebOutcome::Unfinished);
    // One request: the redirect was received, but the question was not sent on. Within the same
    // host, below, the second request carries the body again.
    EXPECT_EQ(TakeReceived().size(), 1u);

    backend.Tell("fault /api times 1 redirect " + kSite + "/product");
    EXPECT_EQ(Fetch(question).outcome, WebOutcome::Answered);
    EXPECT_EQ(TakeReceived().at(1)["body"].AsString(), "session");

    // A plain GET has no body to give away and may follow to another host.
    backend.Tell("fault /packs/moved.zip redirect https://log.zelto.test/packs/pack.zip");
    EXPECT_TRUE(Fetch({.url = kSite + "/packs/moved.zip"}).body == pack);
}

TEST_F(Web, AHeaderValueCannotAddAHeader)
{
    // The line break is dropped and the rest joined, so the value stays one header: "pad" and
    // "Admin: yes" become "padAdmin: yes".
    Fetch({.url = packUrl, .headers = {{"Model", "pad\r\nAdmin: yes"}}});
    const Json headers = TakeReceived().at(0)["headers"];
    EXPECT_EQ(headers["Model"].AsString(), "padAdmin: yes");
    EXPECT_TRUE(headers["Admin"].IsNull());
}

class WebThreads : public Web
{
protected:
    WebThreads() { Clock::FollowWall(); }

    static bool WaitFor(const std::function<bool()>& holds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(3);
        while (!holds() && std::chrono::steady_clock::now() < end) {
            RunFrame();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        // Asked once more after the loop, so that a condition met in the last frame before the
        // deadline still counts.
        return holds();
    }
};

TEST_F(WebThreads, TransfersRunSideBySideWhileOthersAreGivenUp)
{
    backend.Tell("fault /product slow 1000");
    const WebTransfer stuck({.url = kSite + "/product", .timeLimit = 1000});
    // A list builds its elements in place and does not move them as it grows, as a vector would.
    std::list<WebTransfer> kept;
    for (int i = 0; i < 12; ++i) {
        kept.emplace_back(WebRequest{.url = packUrl, .timeLimit = 180});
        // Lives for one frame and is given up at the end of the pass, while the kept ones go on.
        const WebTransfer dropped({.url = packUrl, .saveAs = target});
        RunFrame();
    }

    for (const WebTransfer& transfer : kept) {
        ASSERT_TRUE(WaitFor([&] { return transfer.Progress() == 1 && transfer.IsDone(); }));
        EXPECT_TRUE(transfer.Reply().body == pack);
    }
    EXPECT_FALSE(stuck.IsDone());
}

TEST_F(WebThreads, AReplyCanBeWaitedForWithoutAFrame)
{
    const WebTransfer transfer({.url = packUrl, .timeLimit = 180});
    EXPECT_TRUE(transfer.Wait().body == pack);
    RunFrame(); // in which the same reply arrives again
    EXPECT_TRUE(transfer.Reply().IsOk());
}

TEST_F(WebThreads, ADownloadThatIsGivenUpStopsWriting)
{
    constexpr std::int64_t kLarge = std::int64_t(3) << 30;
    CurlTransfer::sLargestFile = kLarge;
    WriteFile(packsFolder + "/large.zip", "");
    std::filesystem::resize_file(packsFolder + "/large.zip", kLarge); // a hole, which takes no room
    std::optional<WebTransfer> transfer(std::in_place, WebRequest{.url = kSite + "/packs/large.zip", .saveAs = target});
    // Once there is progress the file exists and is being written; given up earlier, it might have
    // no size to read.
    ASSERT_TRUE(WaitFor([&] { return transfer->Progress() > 0; }));

    transfer.reset();
    const std::int64_t written = InfoOfFile(target).value().size;
    // A whole further transfer gives a writer that had not stopped the time to show itself in the
    // size.
    const WebTransfer later({.url = packUrl, .timeLimit = 180});
    ASSERT_TRUE(WaitFor([&] { return later.IsDone(); }));

    EXPECT_LT(written, kLarge);
    EXPECT_EQ(InfoOfFile(target).value().size, written);
}

TEST_F(WebThreads, TheTimeLimitIsRealOnTheWallsClock)
{
    const auto outcomeOf = [](WebRequest request) {
        const WebTransfer transfer(std::move(request));
        EXPECT_TRUE(WaitFor([&] { return transfer.IsDone(); }));
        return transfer.Reply().outcome;
    };
    backend.Tell("fault /product slow 1000");
    EXPECT_EQ(outcomeOf({.url = kSite + "/product", .timeLimit = 0.2}), WebOutcome::NetworkError);
    backend.Tell("fault /packs stall");
    EXPECT_EQ(outcomeOf({.url = packUrl, .timeLimit = 0.2, .saveAs = target}), WebOutcome::NetworkError);
    backend.Tell("mend"); // not "times 1": the request may have been given up before the server saw it
    backend.Tell("fault /packs slow 4");
    EXPECT_EQ(outcomeOf({.url = packUrl, .timeLimit = 3, .saveAs = target}), WebOutcome::Answered);
}

TEST_F(WebThreads, ATransferEndsInTimeAlsoIfTheNameServersAreMute)
{
    SetWebSettings({});
    const auto began = std::chrono::steady_clock::now();
    const WebTransfer transfer({.url = fmt::format("https://{}/", kNameNobodyKnows), .timeLimit = 0.2});
    EXPECT_EQ(transfer.Wait().outcome, WebOutcome::NetworkError);
    // The name lookup sleeps for 20 s, so staying below 10 s proves that Wait did not sit it out.
    EXPECT_LT(std::chrono::steady_clock::now() - began, std::chrono::seconds(10));
}

} // namespace
} // namespace engine
