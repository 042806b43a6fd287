/*
 * Checks that killing the program during a save, a download or an unpacking costs no finished
 * work. The child publishes in shared memory which stage it is in, how long each stage last took
 * and the last day it saved in full. The parent waits for the stage it aims at, sleeps a random
 * part of that length, kills the child and reads the files. Saves must parse and be no older than
 * the published day, and an edition's folder must be whole or absent.
 */
#include <atomic>
#include <csignal>
#include <random>
#include <thread>

#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include "engine/codec/md5.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/saves/saveable.h"
#include "tests/support/backend_test.h"
#include "tests/support/download_client.h"
#include "tests/support/zip_maker.h"

// A forked process saves and fetches packs without end, and is killed at a random moment; the next one starts from
// what it left. This process starts no thread, so that it can fork.

namespace Zelto {
namespace {

constexpr int kKills = 300;
constexpr int kPagesPerPack = 40;
constexpr size_t kDiaryBytes = 20'000;

// The test aims with Saving + kills % 3, so these three must stay adjacent; WorkCount sizes
// Window::lastLength.
enum Work
{
    Starting,
    Saving,
    Fetching,
    Unpacking,
    WorkCount
};

using Stopwatch = std::chrono::steady_clock;

/// Shared with the victim.
struct Window
{
    std::atomic<Work> work;
    std::atomic<int> savedDay;
    std::atomic<Stopwatch::duration> lastLength[WorkCount];
    Stopwatch::time_point began;

    // Books the time since the last call on the stage now ending. A killed stage does not get
    // here, so its entry keeps the length of its last full run.
    void Begin(Work next)
    {
        const auto now = Stopwatch::now();
        lastLength[work] = now - std::exchange(began, now);
        work = next;
    }
};

struct DiarySave : Saveable<DiarySave>
{
    static constexpr char NAME[] = "diary.save";
    std::string text = std::string(kDiaryBytes, 'd');
    int day = 0;
    FIELDS(text, day)
};

struct WatchedUnpacker : Varnoki::ZipFileProcessor
{
    explicit WatchedUnpacker(Window& window) : ZipFileProcessor(DownloadClient::Folder() + "/data"), window(window) {}

    bool Process(const std::string& id, const std::string& path, bool isNewFile) override
    {
        window.Begin(Unpacking);
        return ZipFileProcessor::Process(id, path, isNewFile);
    }

    Window& window;
};

struct SuddenDeath : BackendTest
{
    // The mapping is shared, so what the child writes reaches the parent and outlives the child;
    // ordinary memory would be split by fork.
    Window& window =
        *new (mmap(nullptr, sizeof(Window), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Window();
    std::map<std::string, std::vector<ZipItem>> editions; ///< By MD5.

    SuddenDeath()
    {
        for (const char letter : {'a', 'b'}) {
            std::vector<ZipItem> pages;
            for (int page = 0; page < kPagesPerPack; ++page)
                pages.push_back({fmt::format("{}{}", page % 2 ? "deep/" : "", page), std::string(20'000, letter)});
            const std::string zip = MakeZip(pages);
            WriteFile(packsFolder + "/" + Md5Hex(zip), zip);
            editions[Md5Hex(zip)] = pages;
        }
        PlayerAccountManager::GetInstance().SetAccount(Account{.session = "no uploads before a download", .id = "7"});
        DiarySave::Register();
    }

    static std::string FolderOfEdition(const std::string& md5) { return DownloadClient::Folder() + "/data/" + md5; }

    bool IsComplete(const std::string& md5) const
    {
        return std::ranges::all_of(editions.at(md5), [&](const ZipItem& page) {
            return TryReadFile(FolderOfEdition(md5) + "/" + page.name) == page.bytes;
        });
    }

    /// Ends by itself only when something is wrong.
    [[noreturn]] void BeTheVictim()
    {
        // If the parent goes away, for example after a failed assertion, the kernel ends this
        // otherwise endless loop.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        Preferences::Reload();
        const Ref<DownloadClient> page = DownloadClient::Make();
        page->processor = std::make_shared<WatchedUnpacker>(window);
        for (;;) {
            window.Begin(Saving);
            const int day = ++DiarySave::Read()->day;
            PlayerSaveDataManager::GetInstance().Flush(true);
            Preferences::SetInt("day", day);
            Preferences::Save();
            // Set only when both stores are done, so it is a lower bound: a kill just before this
            // line may leave day 8 on disk and 7 here, which the test accepts.
            window.savedDay = day;

            // Each edition twice: once fetched, once reused.
            window.Begin(Fetching);
            // Days 4 and 5 take the first edition, 6 and 7 the second, 8 and 9 the first again.
            const std::string& md5 = std::next(editions.begin(), day / 2 % 2)->first;
            page->Submit("book", md5, md5);
            RunUntil([&] { return !page->outcome.empty(); });
            // Both outcomes are fine, since a predecessor may have died before installing the pack
            // that this day would reuse.
            if ((page->outcome != "new" && page->outcome != "cached") || !IsComplete(md5)) {
                fmt::print(stderr, "The pack is not installed. The outcome was: {}\n", page->outcome);
                _exit(1);
            }
        }
    }
};

TEST_F(SuddenDeath, LeavesTheLastGoodState)
{
    const unsigned seed = std::random_device()();
    SCOPED_TRACE(fmt::format("seed {}", seed));
    std::mt19937 random(seed);
    const std::string folder = PlayerSaveDataManager::GetInstance().GetPlayerDataDir();
    int tornWrites = 0, tornUnpackings = 0;

    for (int kills = 0; kills < kKills || tornWrites == 0 || tornUnpackings == 0; ++kills) {
        ASSERT_LT(kills, 5 * kKills) << "No kill fell into a write, or none into an unpacking";
        // The dead victim's start time is still in the window. With work back at Starting, the
        // next Begin books that stale span there and not on the stage that was killed.
        window.work = Starting;
        const pid_t victim = fork();
        ASSERT_GE(victim, 0);
        if (victim == 0)
            BeTheVictim();

        // Each kind of work gets its share, however long the others take on this machine.
        const Work aim = Work(Saving + kills % 3);
        int status = 0;
        while (window.work != aim) {
            ASSERT_EQ(waitpid(victim, &status, WNOHANG), 0) << "after " << kills << " kills";
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        // The length is 0 until the stage has once been finished, so that kill follows at once.
        // Later, 10 ms gives a delay of 0 to 12 ms, and some kills fall just past the end.
        std::this_thread::sleep_for(window.lastLength[aim].load() * std::uniform_real_distribution(0., 1.2)(random));
        kill(victim, SIGKILL);
        waitpid(victim, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "after " << kills << " kills";

        // No diary file yet counts as day 0, which passes only while savedDay is 0 too.
        const auto diary = TryFromJson<DiarySave>(TryReadFile(folder + "/diary.save").value_or("{}"));
        ASSERT_TRUE(diary);
        ASSERT_GE(diary->day, window.savedDay);
        Preferences::Reload();
        ASSERT_GE(Preferences::GetInt("day"), window.savedDay);
        ASSERT_EQ(Preferences::GetString("user-id"), "7");
        for (const auto& [md5, pages] : editions)
            ASSERT_TRUE(!FolderExists(FolderOfEdition(md5)) || IsComplete(md5));
        // Leftovers show that a kill struck in mid-work; the loop goes on past 300 kills until it
        // has met both kinds.
        tornWrites += FileExists(folder + "/diary.save.writing");
        tornUnpackings += FolderExists(FolderOfEdition(".unpacking"));
    }
    RecordProperty("torn", fmt::format("{} writes, {} unpackings", tornWrites, tornUnpackings));
}

} // namespace
} // namespace Zelto
