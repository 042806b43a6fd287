/*
 * Starts the built zelto program through the shell, as a user would, and judges it by its exit
 * code, its two output streams and the files it leaves. Each test writes scripts into its own
 * folder, runs the program there and reads the results back. A table of short faulty scripts pins
 * down which line is blamed and in what words; other tests compare whole traces between runs, or
 * single pixels of pictures and films. The exit codes tell the outcomes apart: 0 for success, 1
 * for a play or picture that failed, 2 for a bad command line.
 */
#include <gmock/gmock.h>

#include "desktop/app/run_folder.h"
#include "desktop/play/words.h"
#include "engine/gfx/bitmap.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_folders.h"

#include <fmt/core.h>

namespace desk {
namespace {

using testing::HasSubstr;

/// Runs the real program in a folder of its own, which is also its place for temporary files.
class ZeltoProgram : public testing::Test
{
protected:
    struct Outcome
    {
        int code;
        std::string trace, complaint;
    };

    // The arguments go to the shell unquoted, so it splits them into words; a value with a space
    // needs quotes of its own, as in `--from 'scene *Room'`. Relative file names are looked up in
    // the test's folder, because the shell changes into it first.
    Outcome Run(const std::string& arguments)
    {
        const int status = std::system(fmt::format("cd '{0}' && TMPDIR='{0}/cache' '{1}/zelto' {2} >out 2>err",
                                                   folders.Root(), ProgramFolder().string(), arguments)
                                           .c_str());
        // std::system gives a wait status, from which the exit code has to be taken out. The -1
        // for a shell that did not exit normally equals none of the codes 0, 1 and 2 that the
        // tests expect.
        return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, Read("out"), Read("err")};
    }

    // Each call overwrites the same file. Its fixed name is why the complaints in kFaults begin
    // with `test.play:` and a line number.
    Outcome Play(const std::string& script)
    {
        engine::WriteFile(folders.Root() + "/test.play", script);
        return Run("--headless --play test.play");
    }

    std::string SameTraceTenTimes(const std::string& script)
    {
        const Outcome first = Play(script);
        EXPECT_EQ(first.code, 0) << first.complaint;
        // The ten runs share one folder, so a path in the trace would not make them differ here,
        // but it would between one start of the tests and the next.
        EXPECT_THAT(first.trace, testing::Not(HasSubstr(folders.Root())));
        // The first run is the measure for nine more. HasFailure also sees the two checks above,
        // so after a bad first run or the first difference no more time is spent.
        for (int run = 1; run < 10 && !HasFailure(); ++run)
            EXPECT_EQ(Play(script).trace, first.trace);
        return first.trace;
    }

    std::string Read(const std::string& name) { return engine::ReadFile(folders.Root() + "/" + name); }

    TemporaryFolders folders;
};

TEST(Words, PatternsFitWholeLines)
{
    // A star stands for any stretch of text, even an empty one, but no letter may serve twice:
    // `*ab*b` does not fit `ab`, since `*ab` has used up the only b.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"a", "a", true},        {"a", "ab", false},       {"a*", "a", true},      {"*b", "abc", false},
        {"a*a", "a", false},     {"*ab*ab", "abab", true}, {"*ab*b", "ab", false}, {"a*c*e", "abcdce", true},
        {"a*c*b", "abc", false}, {"**", "", true},
    };
    for (const auto& [pattern, text, fits] : cases)
        EXPECT_EQ(Matches(pattern, text), fits) << pattern << " on " << text;
}

struct Fault
{
    const char *name, *script, *complaint;
};

// "host value" is told to the app in the next frame, which gives these scripts a line with a known time.
constexpr Fault kFaults[] = {
    {"UnknownVerb", "start\n\n# note\ndance", "test.play:4: \"dance\" is no verb*"},
    {"WordTooMany", "wait 1 minute", "test.play:1: *\"minute\" is too much*"},
    {"RingOfIncludes", "include test.play", "test.play:1 (from test.play:1): *ring*"},
    {"LoopWithoutEnd", "for a in 1 2\nfor b in x\nend", "test.play:1: *no \"end\"*"},
    {"InALoop", "for a in 1..2\nfor b in 5 x\npref k$b $a\nend\nend\nfor a in 2 3\ncheck pref kx $a\nend",
     "test.play:7 (a is 3): check pref kx 3*kx is 2*"},
    {"NothingAsked", "fps 5\nopen Tests/Play/Room\nanswer right", "test.play:3: *Nothing was asked*"},
    {"OtherAnimation", "open 03.Home\ncheck plays Ship dance", "test.play:2: *Ship*"},
    {"SetUpTooLate", "start\nsave a.save {}", "test.play:2: *before*"},
    {"NeverComes", "expect within 2 scene Nowhere", "test.play:1: *not come within 2.000 s*"},
    {"OutOfOrder", "expect from-host app/channel*\nexpect within 1 from-host app/version*", "test.play:2: *not come*"},
    {"BeforeTheMove", "start\nkey back\nexpect within 1 to-host unity/loaded", "test.play:3: *not come*"},
    {"Early", "start\nhost value a b\nexpect after 0.02 from-host a b", "test.play:3: *early*"},
    {"Late", "start\nhost value a b\nhitch 0.54\nexpect after 0.5 late 2 from-host a b", "test.play:4: *late*"},
    {"Banned", "never from-host a*\nhost sends a b\nwait 1", "test.play:2: *must never come*"},
    {"BannedForAWhile", "start\nhost value a b\nnever for 1 from-host a*", "test.play:3: *came: from-host a b*"},
    {"ErrorAtTheEnd", "host sends raw ?", "test.play:1: *nothing expects*Failed to parse*"},
    {"ErrorPassedOver", "allow log e Other*\nhost sends raw ?\nkey back", "test.play:3: *nothing expects*"},
    {"ErrorBeforeARestart", "host sends raw ?\nrestart\nstart", "test.play:2: *nothing expects*"},
    {"AfterARestart", "restart\ncheck pref a 1", "test.play:2: *a is none*"},
    {"WhilePaused", "pause\nwait 1", "test.play:2: *paused*"},
    {"Covered", "open Tests/Play/Room\ntap Buried", "test.play:2: *covered by*Lid*"},
    {"Hidden", "open Tests/Play/Room\ntap Secret", "test.play:2: *hidden*"},
    {"Ambiguous", "open Tests/Play/Room\ntap Switch", "test.play:2: *Left/Switch*Right/Switch*"},
    {"WrongText", "open Tests/Play/Room\nwait until text \"Name field\" x", "test.play:2: *Still after*shows*"},
    {"OutsideTheDataFolder", "file a/../../b text", "test.play:1: *inside*"},
};

// ZeltoProgram is already a testing::Test, so only the parameter interface is added; TestWithParam
// would bring in a second Test base.
class FaultyPlaythrough : public ZeltoProgram, public testing::WithParamInterface<Fault>
{
};

// googletest finds this by the argument's type and prints the name beside a failed case, which
// otherwise has only its index in the table.
void PrintTo(const Fault& fault, std::ostream* stream)
{
    *stream << fault.name;
}

TEST_P(FaultyPlaythrough, FailsAtItsLine)
{
    const Outcome outcome = Play(GetParam().script);
    EXPECT_EQ(outcome.code, 1);
    EXPECT_TRUE(Matches(GetParam().complaint, outcome.complaint)) << outcome.complaint;
    // TMPDIR points to this folder, so a play that fails must still clear away its own temporary
    // folders.
    EXPECT_THAT(engine::ListFolders(folders.Root() + "/cache"), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Faults, FaultyPlaythrough, testing::ValuesIn(kFaults));

TEST_F(ZeltoProgram, AcceptsALineThatIsAsLateAsStated)
{
    // The script of the fault `Late` with 3 in place of 2, so the two cases hold the limit from
    // both sides.
    const Outcome outcome = Play("start\nhost value a b\nhitch 0.54\nexpect after 0.5 late 3 from-host a b");
    EXPECT_EQ(outcome.code, 0) << outcome.complaint;
}

TEST_F(ZeltoProgram, PrintsTheSameTraceTenTimesInARow)
{
    // The restart uploads the first run's log, so workers and the backend have their say.
    EXPECT_THAT(
        SameTraceTenTimes("logged in\npref permission_granted 1\nwait 3\nallow log e *\n"
                          "host sends device/notch/height x\nrestart\nwait 5"),
        HasSubstr("web 200 /api/oss/upload/file"));
}

TEST_F(ZeltoProgram, PrintsTheSameTraceTenTimesWithTheLibrarysThreadsAndTheBackend)
{
    // Run changes the folder, so the path must be made absolute here, while it still counts from
    // where the tests were started.
    SameTraceTenTimes("include " + std::filesystem::absolute("tests/play/debug/all_doors.play").string());
}

TEST_F(ZeltoProgram, SavesWhatTheScreenShows)
{
    const Outcome outcome = Run("--headless --screen 200x400 --scene Tests/Play/Room --shot shot.png --at 0.5");
    ASSERT_EQ(outcome.code, 0) << outcome.complaint;
    const engine::Bitmap shot = engine::DecodePicture(Read("shot.png"));
    // The size is asserted first, since the places read below must lie inside the picture.
    ASSERT_EQ((engine::PixelSize{shot.width, shot.height}), (engine::PixelSize{200, 400}));
    EXPECT_EQ(shot(2, 2), (engine::Pixel{0x20, 0x50, 0xA0, 255}));
    EXPECT_EQ(shot(40, 80), (engine::Pixel{0xFF, 0xC0, 0x40, 255}));
}

TEST_F(ZeltoProgram, TakesNoPictureOfASceneThatIsNotThere)
{
    const Outcome outcome = Run("--headless --scene Nope --shot shot.png");
    EXPECT_EQ(outcome.code, 1);
    EXPECT_THAT(outcome.complaint, HasSubstr("There is no scene Nope. There are: 01.Permission "));
}

TEST_F(ZeltoProgram, FilmsTheStretchThatIsAskedFor)
{
    // `$1` takes the word that follows the file name in the include, so this opens
    // Tests/Play/Room.
    engine::WriteFile(folders.Root() + "/room.piece", "wait 2\nopen Tests/Play/$1\nwait 5");
    engine::WriteFile(folders.Root() + "/test.play", "include room.piece Room");
    const Outcome outcome =
        Run("--headless --screen 200x400 --play test.play --film film.png --every 1 --from 'scene *Room' --to 4.5");
    ASSERT_EQ(outcome.code, 0) << outcome.complaint;
    const engine::Bitmap film = engine::DecodePicture(Read("film.png"));
    // The scene comes up after the wait of 2 s, and with one picture a second up to 4.5 s there is
    // room for three, side by side: 600 / 200 = 3.
    EXPECT_EQ(film.width / 200, 3);
    EXPECT_EQ(film(43, 80), (engine::Pixel{0xFF, 0xC0, 0x40, 255}));
}

TEST_F(ZeltoProgram, SaysWhatIsWrongWithItsCommandLine)
{
    // `--at 1` comes without a `--shot`, and `--at x` comes with one but is no number.
    for (const char* arguments : {"--headless", "--play", "--screen 0x0", "--at 1", "--shot a.png --at x", "what"}) {
        const Outcome outcome = Run(arguments);
        EXPECT_EQ(outcome.code, 2) << arguments;
        EXPECT_THAT(outcome.complaint, HasSubstr("--help"));
    }
}

} // namespace
} // namespace desk
