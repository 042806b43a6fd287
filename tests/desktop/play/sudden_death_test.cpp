/*
 * Kills the real program at random moments and checks that the files it leaves are still whole.
 * Six threads each look after one tablet, a data folder that lives on from run to run. A whole run
 * first measures how long each kind of work takes, then 48 runs are killed somewhere within such a
 * stretch, and a last whole run must succeed. After each run the saves, preferences and unpacked
 * packs are held against the trace and the known editions. The threads share these editions, which
 * only the constructor writes, and a few atomic counters.
 */
#include <atomic>
#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include <fcntl.h>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "desktop/app/run_folder.h"
#include "engine/codec/md5.h"
#include "engine/storage/files.h"
#include "foundation/saves/global_game_save.h"
#include "tests/support/temporary_folders.h"
#include "tests/support/zip_maker.h"

// The real program saves, and installs two editions of a pack in turns. It is killed at a random moment, and the next
// one starts from what it left.

namespace desk {
namespace {

using namespace engine;
using Stopwatch = std::chrono::steady_clock;

constexpr int kTablets = 6; // side by side, since a start takes longer than all that follows
// Best a multiple of the four kinds of work, which take turns: 48 gives each of them 12 kills per
// tablet.
constexpr int kKillsPerTablet = 48;
constexpr int kPagesPerPack = 60;
constexpr int kSavesPerRound = 8;

/// The trace line with which a kind of work begins, and the one with which it is over.
constexpr std::pair<const char*, const char*> kKindsOfWork[] = {
    {"> played", "> pref"},
    {"web GET /packs/", "Download ok from internet!"},
    {"web 200 /packs/", "> backend packs"},
    {"Download ok from internet!", "> backend packs"},
};

/// A run of the program. It never outlives this object.
class Victim
{
public:
    Victim(std::string script, std::string folder)
    {
        int ends[2];
        // Several threads start programs at once. Without O_CLOEXEC a program started by another
        // thread could inherit the writing end, and this output would not end before that program
        // did.
        if (pipe2(ends, O_CLOEXEC) != 0)
            Fail("No pipe");
        mOutput = fdopen(ends[0], "r");
        // The argument list below points into these strings, so they must live until the program
        // has been started.
        std::string words[] = {ProgramFolder() / "zelto", "--headless", "--play", script, "--data", folder};
        std::vector<char*> arguments;
        for (std::string& word : words)
            arguments.push_back(word.data());
        arguments.push_back(nullptr);

        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        // The copies made by dup2 do not have the close-on-exec flag, so both output streams stay
        // open in the new program and share one pipe.
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDERR_FILENO);
        const int error = posix_spawn(&mProcess, arguments[0], &actions, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        // Our own copy of the writing end must go, or reading would wait for ever after the
        // program has ended.
        close(ends[1]);
        if (error)
            Fail("The program does not start");
    }

    ~Victim()
    {
        // AwaitEnd sets the process to 0. The check matters, because kill with 0 would hit the
        // whole process group of the tests.
        if (mProcess > 0)
            Kill();
        fclose(mOutput);
    }

    /// False when the output ends first.
    bool ReadUpTo(std::string_view text)
    {
        for (char line[1024]; fgets(line, sizeof line, mOutput);) {
            // What has been read is kept, since Count and the failure messages need the output
            // from its start, while the next search goes on behind this line.
            output += line;
            if (std::string_view(line).find(text) != text.npos)
                return true;
        }
        return false;
    }

    void Kill()
    {
        // SIGKILL cannot be caught, so the program gets no chance to tidy up. If it has ended
        // already, its number stays taken until waitpid, and no other process is hit.
        kill(mProcess, SIGKILL);
        AwaitEnd();
    }

    /// The output ends when the program's backend has ended too.
    void AwaitEnd()
    {
        // Each full line contains a line break, so this reads to the end. It comes before waitpid
        // because a program that faces a full pipe would never finish.
        while (ReadUpTo("\n")) {
        }
        waitpid(std::exchange(mProcess, 0), &status, 0);
    }

    int Count(std::string_view text) const
    {
        int count = 0;
        for (size_t at = 0; (at = output.find(text, at)) != output.npos; ++at)
            ++count;
        return count;
    }

    std::string output;
    int status = 0;

private:
    pid_t mProcess = 0;
    FILE* mOutput;
};

class SuddenDeath : public testing::Test
{
protected:
    SuddenDeath()
    {
        std::string round;
        for (const char letter : {'a', 'b'}) {
            // Both editions have the same book name and the same file names and differ in the
            // letter that fills their pages, so a mixture of the two would show.
            std::vector<ZipItem> files{{"bookInfo.json", "{}"}};
            for (int page = 0; page < kPagesPerPack; ++page)
                files.push_back({fmt::format("{}/print", page), std::string(10'000, letter)});
            const std::string zip = MakeZip(files), md5 = Md5Hex(zip), shelf = mFolders.Root() + "/" + letter;
            mEditions[md5] = files;
            WriteFile(shelf + "/pack.zip", zip);
            WriteFile(shelf + "/catalogue.json",
                      fmt::format(R"([{{"book_name":"draw_1","series_id":7,"md5sum":"{}","zip":"pack.zip",)"
                                  R"("cover":"cover.png"}}])",
                                  md5));

            // This line opens each round and, in the trace, also marks the end of two kinds of
            // work.
            round += fmt::format("backend packs {}\n", letter);
            for (int save = 0; save < kSavesPerRound; ++save)
                round += "played 1\n";
            round += fmt::format("pref edition \"{}\"\ndraw update draw_1\n", letter);
            // For edition a this expects draw/data/, the MD5 and 59/print, the last page, to begin
            // with an a.
            round += fmt::format("check file draw/data/{}/{} {}*\n", md5, files.back().name, letter);
        }
        // Twice, so that the kill finds the program at work.
        WriteFile(mScript, "logged in\n" + round + round + "backend packs a\n");
    }

    void PlayOnTablet(const std::string& folder, unsigned seed)
    {
        // The seed comes from random_device and differs each time, so a failure has to name it.
        SCOPED_TRACE(fmt::format("seed {}", seed));
        std::mt19937 random(seed);

        // A whole run tells how long each kind of work takes on this machine. The last shows that all still works.
        Stopwatch::duration lengths[std::size(kKindsOfWork)];
        // The number of play records found after the last run, which the next run may not fall
        // below.
        int saves = 0;
        const auto playWhole = [&] {
            Victim run(mScript, folder);
            // Each search goes on where the last one stopped, so the marks must turn up in the
            // trace in the order of the table.
            for (size_t kind = 0; kind < std::size(kKindsOfWork) && run.ReadUpTo(kKindsOfWork[kind].first); ++kind) {
                const auto began = Stopwatch::now();
                run.ReadUpTo(kKindsOfWork[kind].second);
                lengths[kind] = Stopwatch::now() - began;
            }
            run.AwaitEnd();
            ASSERT_EQ(run.status, 0) << run.output;
            CheckWhatIsLeft(folder + "/app", run, saves);
        };

        // A failed ASSERT only leaves the function it stands in; this wrapper makes the caller
        // stop too.
        ASSERT_NO_FATAL_FAILURE(playWhole());
        for (int kills = 0; kills < kKillsPerTablet; ++kills) {
            const size_t kind = kills % std::size(kKindsOfWork);
            Victim run(mScript, folder);
            ASSERT_TRUE(run.ReadUpTo(kKindsOfWork[kind].first)) << run.output;
            // Sleeps for a random share of the measured time: with a length of 80 ms and a draw of
            // 0.25 the kill comes 20 ms after the work began.
            std::this_thread::sleep_for(lengths[kind] * std::uniform_real_distribution(0., 1.)(random));
            run.Kill();
            // The program may have finished before the signal came. That is allowed but not
            // counted as a kill; any other end is a crash.
            ASSERT_TRUE(run.status == 0 || (WIFSIGNALED(run.status) && WTERMSIG(run.status) == SIGKILL)) << run.output;
            mKills += run.status != 0;
            ASSERT_NO_FATAL_FAILURE(CheckWhatIsLeft(folder + "/app", run, saves));

            // A kill may leave the old edition beside the new one, and then there would be nothing to fetch.
            if (const auto zips = ListFiles(folder + "/app/draw"); zips.size() > 1)
                DeletePath(zips[random() % zips.size()]);
        }
        playWhole();
    }

    void CheckWhatIsLeft(const std::string& data, const Victim& run, int& saves)
    {
        ASSERT_EQ(run.Count(" log e "), 0) << run.output;

        // Every save that was begun is there, but perhaps the last.
        const std::string file = ListFolders(data + "/player").at(0) + "/global.save";
        const auto save = TryFromJson<Zelto::GlobalGameSave>(TryReadFile(file).value_or(""));
        ASSERT_TRUE(save) << run.output;
        const int before = std::exchange(saves, int(save->playRecords.size()));
        // With 10 records before and 5 saves begun in this run, at least 14 must be there: only
        // the one that was under way may be lost.
        ASSERT_GE(saves, before + run.Count("> played") - 1) << run.output;
        // A leftover of this name shows that the kill struck in the middle of a write. It is
        // counted, not condemned.
        mTornWrites += FileExists(file + ".writing");

        const auto preferences = TryFromJson<Json>(ReadFile(data + "/preferences.json"));
        ASSERT_TRUE(preferences && preferences->Find("edition") && preferences->Find("user-id")) << run.output;

        for (const auto& [md5, files] : mEditions) {
            const std::string pack = data + "/draw/data/" + md5;
            // A missing file gives an empty optional, which never equals the expected bytes.
            const auto isWhole = [&](const ZipItem& item) { return TryReadFile(pack + "/" + item.name) == item.bytes; };
            // A pack may be missing altogether, but once its folder stands under its final name,
            // each file must be complete.
            ASSERT_TRUE(!FolderExists(pack) || std::ranges::all_of(files, isWhole)) << run.output;
        }
        mTornUnpackings += FolderExists(data + "/draw/data/.unpacking");
    }

    TemporaryFolders mFolders;
    // Uses mFolders, so it must be declared after it.
    std::string mScript = mFolders.Root() + "/work.play";
    std::map<std::string, std::vector<ZipItem>> mEditions; ///< By MD5.
    std::atomic<int> mKills = 0, mTornWrites = 0, mTornUnpackings = 0;
};

TEST_F(SuddenDeath, LeavesTheLastGoodState)
{
    {
        std::vector<std::jthread> tablets;
        for (int tablet = 0; tablet < kTablets; ++tablet)
            tablets.emplace_back([this, tablet] {
                // An exception that left the thread would end the whole test program; here it
                // becomes an ordinary failure.
                EXPECT_NO_THROW(PlayOnTablet(fmt::format("{}/{}", mFolders.Root(), tablet), std::random_device()()));
            });
    }
    // The jthreads were joined at the end of the block above, so the counters are final.
    fmt::print("{} kills left {} writes and {} unpackings unfinished\n", mKills.load(), mTornWrites.load(),
               mTornUnpackings.load());
    // That is 192 of the 288 kills; the others may have come too late.
    EXPECT_GE(mKills, kTablets * kKillsPerTablet * 2 / 3);
    // If no write and no unpacking was ever interrupted, the checks above would have proved
    // nothing.
    EXPECT_GT(mTornWrites, 0);
    EXPECT_GT(mTornUnpackings, 0);
}

} // namespace
} // namespace desk
