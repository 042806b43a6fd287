/*
 * Checks how play time is recorded, how it is weighed against the daily limit, and how the
 * parents' dialogs lift or change that limit. The tests set the clock by hand, either writing
 * records straight into the global save or letting GamePlayTimeManager make them. VerifyGameTime
 * then runs its callback at once, or puts up a sum that must be solved first, and the fixture
 * counts the callbacks in passes.
 */
#include "engine/base/random.h"
#include "engine/storage/files.h"
#include "engine/widgets/button.h"
#include "shell/parents/game_play_time_manager.h"
#include "shell/parents/parent_verify_dialog.h"
#include "tests/support/backend_test.h"
#include "tests/support/tapping.h"

namespace Zelto {
namespace {

constexpr std::int64_t kMin = 60'000;
// Near the top of the 64-bit range, about 9.22e18: added to a midnight it still fits, but the sum
// of two such durations does not.
constexpr std::int64_t kFar = 9'000'000'000'000'000'000;
constexpr int kEastOfUtcMinutes = 8 * 60;
// Day 20000 has 28,800,000 minutes before it in UTC. Eight hours less is 28,799,520, the moment at
// which that day begins eight hours east.
constexpr std::int64_t kLocalMidnight = (20'000LL * 24 * 60 - kEastOfUtcMinutes) * kMin;

class PlayTimeTest : public BackendTest
{
protected:
    PlayTimeTest()
    {
        Clock::SetUtcOffset(kEastOfUtcMinutes);
        // It is 10:00 local time, so in the cases below minute 700 lies in the future and minute
        // 500 in the past.
        Clock::SetUtc(kLocalMidnight + 600 * kMin);
        GlobalGameSave::Register();
    }

    void Verify()
    {
        GamePlayTimeManager::VerifyGameTime(canvas, {this, [this] { ++passes; }});
    }
    static void Press(std::string_view digits)
    {
        for (const char digit : digits)
            TapOn(std::string("Key") + digit);
    }
    static std::string TextOf(std::string_view path) { return Scene::Find(path)->Get<Text>()->text; }

    Ref<Object> canvas = Scene::Build("Canvas [Canvas]");
    int passes = 0;
};

// Levels 0, 1 and 2 allow 20, 30 and 45 minutes, level 3 has no limit, and an unknown level counts
// as 30. The limit itself is still allowed; one millisecond more is not. What began before
// midnight, before today's unlock or in the future takes nothing away: with an unlock at minute
// 45, games at 0 to 40 and 50 to 60 use up 10 minutes.
TEST_F(PlayTimeTest, TheGateStandsOnlyAboveTodaysLimit)
{
    // Times count from local midnight.
    const struct
    {
        const char* what;
        int level;
        std::vector<GlobalGameSave::PlayRecord> records;
        bool mayPlay;
        std::optional<std::int64_t> unlock = {};
    } cases[] = {
        {"nothing played", 0, {}, true},
        {"20 minutes to the dot", 0, {{0, 20 * kMin}}, true},
        {"just over 20", 0, {{0, 20 * kMin + 1}}, false},
        {"30 in two games", 1, {{0, 10 * kMin}, {60 * kMin, 80 * kMin}}, true},
        {"just over 30", 1, {{0, 10 * kMin}, {60 * kMin, 80 * kMin + 1}}, false},
        {"45", 2, {{0, 45 * kMin}}, true},
        {"just over 45", 2, {{0, 45 * kMin + 1}}, false},
        {"no limit", 3, {{0, 500 * kMin}}, true},
        {"an unknown level is 30", 7, {{0, 30 * kMin}}, true},
        {"and no more", 7, {{0, 31 * kMin}}, false},
        {"begun before midnight", 0, {{-1, 90 * kMin}}, true},
        {"an open record takes nothing away", 0, {{0, 21 * kMin}, {30 * kMin, -kLocalMidnight}}, false},
        {"an end beyond all time", 0, {{0, kFar}, {0, kFar}}, false},
        {"from beyond all time to before it", 0, {{kFar, -kFar}}, true},
        {"played before the unlock", 0, {{0, 40 * kMin}, {50 * kMin, 60 * kMin}}, true, 45 * kMin},
        {"used up again after it", 0, {{50 * kMin, 71 * kMin}}, false, 45 * kMin},
        {"yesterday's unlock", 0, {{-50 * kMin, -20 * kMin}}, true, -60 * kMin},
        {"noted while the clock was ahead", 0, {{700 * kMin, 730 * kMin}}, true},
        {"and when that time has come", 0, {{500 * kMin, 530 * kMin}, {400 * kMin, 410 * kMin}}, true},
        {"which hides nothing else", 0, {{0, 21 * kMin}, {700 * kMin, 701 * kMin}}, false},
        {"a game while the clock was behind hides nothing", 0, {{0, 20 * kMin}, {kFar / -1000, 0}, {30 * kMin, 31 * kMin}}, false},
        {"an unlock to come", 0, {{0, 21 * kMin}}, false, 700 * kMin},
    };
    for (const auto& c : cases) {
        GlobalGameSave& save = *GlobalGameSave::Read();
        save.SetTimeLimitLevel(TimeLimitLevel(c.level));
        // Zero stands for a save that has never been unlocked.
        save.playLimitUnlockTime = c.unlock ? kLocalMidnight + *c.unlock : 0;
        save.playRecords.clear();
        // The order of adding matters. A record from 500 to 530 followed by one from 400 to 410
        // shows that the clock was ahead for the first, so 10 minutes count instead of 40. An end
        // of -kLocalMidnight comes out as 0, which marks an open record.
        for (const auto& record : c.records)
            save.AddPlayRecord({kLocalMidnight + record.start, kLocalMidnight + record.end});
        passes = 0;
        Verify();
        // Compares a count with a bool, so a pass must call back exactly once and a refusal not at
        // all.
        EXPECT_EQ(passes, c.mayPlay) << c.what;
    }
}

TEST_F(PlayTimeTest, AnOpenRecordIsRefreshedEvery3600FramesAcrossGames)
{
    // The minute passes before the frames, so a refresh in any of them sees the new time.
    const auto playFor = [](int frames) {
        Clock::SetUtc(Clock::UtcMilliseconds() + kMin);
        while (frames--)
            GamePlayTimeManager::RecordPlayTime();
    };
    const auto& records = GlobalGameSave::Read()->playRecords;

    GamePlayTimeManager::SetGameStarted();
    playFor(3599);
    // The second game begins at frame 3599 and the count goes on, so its first frame is the
    // 3600th. That one refreshes the newest record and leaves the first open, with end 0.
    GamePlayTimeManager::SetGameStarted();
    playFor(1);
    EXPECT_EQ(At(records, 0).end, 0);
    EXPECT_EQ(At(records, 1).Duration(), kMin);

    playFor(10);
    GamePlayTimeManager::SetGameEnded();
    // After the end, neither 3600 more frames nor a second end may stretch the record beyond its
    // two minutes.
    playFor(3600);
    GamePlayTimeManager::SetGameEnded();
    EXPECT_EQ(At(records, 1).Duration(), 2 * kMin);
}

TEST_F(PlayTimeTest, SleepIsNoPlay)
{
    const auto passMinutes = [](int minutes) { Clock::SetUtc(Clock::UtcMilliseconds() + minutes * kMin); };
    const auto& records = GlobalGameSave::Read()->playRecords;
    GamePlayTimeManager::OnPauseChanged(true);
    GamePlayTimeManager::OnPauseChanged(false);
    EXPECT_TRUE(records.empty()) << "nobody plays";

    GamePlayTimeManager::SetGameStarted();
    passMinutes(2);
    // The pause closes the record and the return opens another, so the hour between them belongs
    // to neither: 2 and 3 minutes remain.
    GamePlayTimeManager::OnPauseChanged(true);
    EXPECT_EQ(At(records, 0).Duration(), 2 * kMin) << "before the saves are written";
    passMinutes(60);
    GamePlayTimeManager::OnPauseChanged(false);
    passMinutes(3);
    GamePlayTimeManager::SetGameEnded();
    EXPECT_EQ(At(records, 0).Duration(), 2 * kMin);
    EXPECT_EQ(At(records, 1).Duration(), 3 * kMin);
}

TEST_F(PlayTimeTest, AWrongAnswerBringsANewSumAndTheRightOneRestartsTheCount)
{
    GlobalGameSave::Read()->AddPlayRecord({kLocalMidnight, kLocalMidnight + 31 * kMin});
    // Each sum takes three numbers: 6 × 15 + 9 = 99, then 2 × 4 + 2 = 10.
    ScriptRandom({6, 15, 9, 2, 4, 2});
    Verify();
    RunSeconds(0.7);
    EXPECT_EQ(TextOf("Dialog/Text"), "休息一会儿吧！");
    EXPECT_EQ(TextOf("Formula"), "6 × 15 + 9 = ");
    EXPECT_FALSE(Scene::Find("Close")->IsActive());

    Press("98");
    // A third digit, while the wrong 98 is still on show, must not get into the result.
    Scene::Find("Key9")->Get<Button>()->onClick.SendGuarded();
    RunSeconds(0.8);
    EXPECT_EQ(TextOf("Result"), "98");
    RunSeconds(0.25);
    EXPECT_EQ(TextOf("Formula") + TextOf("Result"), "2 × 4 + 2 = ");

    Press("10");
    EXPECT_EQ(passes, 0) << "not before the gate has gone";
    RunSeconds(0.7);
    EXPECT_EQ(passes, 1);
    // The 31 minutes are still on record, but they lie before the unlock that the right answer
    // set, so this call passes without a dialog.
    Verify();
    EXPECT_EQ(passes, 2);
}

TEST_F(PlayTimeTest, TheChosenLimitIsWrittenWhenTheDialogCloses)
{
    GlobalGameSave::Read()->SetTimeLimitLevel(TimeLimitLevel(7));
    Scene::Build("Settings [Canvas]\n  Limit use=App/Pages/GameTimeLimitLevelDialog");
    const auto x = [](const char* name) { return Scene::Find(name)->LocalPosition().x; };
    // Level 7 is unknown and is shown as the 30 minutes of Button2, in line with how the gate
    // treats it.
    EXPECT_EQ(x("Indicator"), x("Button2"));

    RunSeconds(0.7);
    TapOn("Button4");
    TapOn("Button_1");
    // Read before the closing animation gets its time, so the tap that closes the dialog must have
    // written the file. Button4 stands for level 3.
    EXPECT_THAT(ReadFile(PlayerSaveDataManager::GetInstance().GetPlayerDataDir() + "/global.save"),
                testing::HasSubstr(R"("timeLimitLevel":3)"));
    RunSeconds(0.7);
    EXPECT_EQ(x("Indicator"), x("Button4"));
    EXPECT_FALSE(Scene::Find("Limit")->IsActive());
}

} // namespace
} // namespace Zelto
