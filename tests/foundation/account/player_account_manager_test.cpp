/*
 * Checks how the logged-in account is stored for the next run, compared with the backend at an
 * automatic login, and kept in step with its profile there. The tests share the one manager and
 * imitate a restart by Preferences::Reload, Init or a second manager. AutoLogin turns whichever
 * callback comes into one string, so that a test can compare the outcome directly.
 */
#include "foundation/account/player_account_manager.h"

#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "foundation/app/memory_cache.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

class PlayerAccount : public BackendTest
{
protected:
    /// "account ID", "logged out" or "failure TYPE".
    std::string AutoLogin(const std::function<void()>& meanwhile = [] {})
    {
        std::string outcome;
        manager.AutoLogin(
            Unowned([&](Account* account) { outcome = account ? "account " + account->id : "logged out"; }),
            Unowned([&](int type, const std::string&) { outcome = fmt::format("failure {}", type); }));
        // This runs after the check has been started but before RunUntil waits for its answer, so
        // a test can change the account in between.
        meanwhile();
        EXPECT_TRUE(RunUntil([&] { return !outcome.empty(); }));
        return outcome;
    }

    PlayerAccountManager& manager = PlayerAccountManager::GetInstance();
};

TEST_F(PlayerAccount, OutlivesTheRunWithItsSessionInNoFile)
{
    manager.SetAccount(Account{"top-secret", "7", 5, "4-6", "girl", "138", "cat.png", "a@b", "Mia", "2020"});
    for (const std::string& file : ListFiles(DataFolder()))
        EXPECT_THAT(ReadFile(file), testing::Not(testing::HasSubstr("top-secret")));

    Preferences::Reload();
    // A second manager holds nothing in memory, so whatever it knows after Init must have been
    // stored by SetAccount itself.
    PlayerAccountManager nextRun;
    nextRun.Init();
    // This refers into nextRun, so it must not be used after the second Init below, which leaves
    // no account there.
    const Account& a = *nextRun.GetAccount();
    EXPECT_THAT((std::vector{a.session, a.id, a.ageRange, a.sex, a.phone, a.avatar, a.email, a.name, a.birthday}),
                testing::ElementsAre("top-secret", "7", "4-6", "girl", "138", "cat.png", "a@b", "Mia", "2020"));
    EXPECT_EQ(a.age, 5);

    manager.SetAccount(std::nullopt);
    Preferences::Reload();
    nextRun.Init();
    EXPECT_FALSE(nextRun.GetAccount());
    EXPECT_FALSE(Preferences::HasKey("user-phone") || Preferences::HasKey("user-age"));
}

TEST_F(PlayerAccount, ASessionOfAnEarlierVersionMovesToTheSecureStore)
{
    Preferences::SetString("user-session", "old");
    Preferences::Save();
    manager.Init();

    ASSERT_TRUE(PlayerAccountManager::IsLogin());
    EXPECT_EQ(SecureStore::Get("user-session"), "old");
    Preferences::Reload();
    EXPECT_FALSE(Preferences::HasKey("user-session"));
}

TEST_F(PlayerAccount, OnlyLoggingInAndOutCallsListenersAndResetsTheMemoryCache)
{
    int calls = 0;
    manager.AddOnAccountChangedListener(Unowned([&] { ++calls; }));
    // The steps start logged out. Going from none to A and from B to none counts as a change; none
    // to none and A to B do not, so the two indices keep their sum of 2 + 2 = 4.
    const std::pair<std::optional<Account>, bool> steps[] = {
        {std::nullopt, false}, {Account{.id = "A"}, true}, {Account{.id = "B"}, false}, {std::nullopt, true}};
    for (const auto& [account, isChange] : steps) {
        calls = 0;
        MemoryCache::ShouldInstallDevice = false;
        MemoryCache::RecentUnlockedLevelIndex = MemoryCache::RecentComplishedBookIndex = 2;
        manager.SetAccount(account);
        EXPECT_EQ(calls, isChange ? 1 : 0);
        EXPECT_EQ(MemoryCache::ShouldInstallDevice, isChange);
        EXPECT_EQ(MemoryCache::RecentUnlockedLevelIndex + MemoryCache::RecentComplishedBookIndex, isChange ? 0 : 4);
    }
}

TEST_F(PlayerAccount, AutoLoginBringsBackTheProfileThatWasSynced)
{
    LogIn();
    manager.GetAccount()->ageRange = "6+";
    manager.SyncPlayerProfile();
    // With the local value blanked, only the backend's copy can bring "6+" back.
    manager.GetAccount()->ageRange = "";

    EXPECT_EQ(AutoLogin(), "account 1001");
    EXPECT_EQ(manager.GetAccount()->ageRange, "6+");
}

TEST_F(PlayerAccount, AProfileThatDidNotGetThroughIsKeptAndSentAgain)
{
    LogIn();
    manager.GetAccount()->ageRange = "6+";
    backend.Tell("fault /api/member/info times 1 refuse");
    manager.SyncPlayerProfile();
    RunSeconds(1);
    manager.Init(); // the next start

    EXPECT_EQ(AutoLogin(), "account 1001");
    EXPECT_EQ(manager.GetAccount()->ageRange, "6+");
    RunSeconds(1);
    TakeReceived();
    // The kept profile has been sent again by now. So the blank value must not win, and the
    // automatic login needs a single request, with no profile to send after it.
    manager.GetAccount()->ageRange = "";
    EXPECT_EQ(AutoLogin(), "account 1001");
    EXPECT_EQ(manager.GetAccount()->ageRange, "6+");
    EXPECT_EQ(TakeReceived().size(), 1u);
}

TEST_F(PlayerAccount, ALateAnswerToAnEarlierProfileDoesNotPassForOneToTheLast)
{
    LogIn();
    backend.Tell("fault /api/member/info times 1 slow 1");
    manager.GetAccount()->ageRange = "3-4";
    manager.SyncPlayerProfile();
    // The pause lets the first request meet the slow fault before the next fault is set. The "6+"
    // profile is then refused, and the answer to "3-4" arrives about a second after its sending.
    // Were it taken for the last one, "6+" would no longer be kept and "3-4" would come back.
    RunSeconds(0.3);
    backend.Tell("fault /api/member/info times 1 refuse");
    manager.GetAccount()->ageRange = "6+";
    manager.SyncPlayerProfile();
    RunSeconds(2);

    EXPECT_EQ(AutoLogin(), "account 1001");
    EXPECT_EQ(manager.GetAccount()->ageRange, "6+");
}

TEST_F(PlayerAccount, OnlyAClearRefusalLogsOut)
{
    // Failure 1 stands for a refused connection and failure 2 for an answer that settles nothing.
    // Both keep the player logged in; code 401 and an expired session do not.
    const std::pair<const char*, std::string> cases[] = {
        {"expire", "logged out"},
        {R"(fault / times 1 answer {"code":401,"data":[]})", "logged out"},
        {"fault / times 1 nonsense", "failure 2"},
        {"fault / times 1 code 100", "failure 2"},
        {R"(fault / times 1 answer {"code":100,"data":{"phone":"138"}})", "failure 2"},
        {"fault / times 1 code 503", "failure 2"},
        {"fault / times 1 code 429", "failure 2"},
        {"fault / times 1 code 200", "failure 2"},
        {"fault / times 1 refuse", "failure 1"},
        {"fault / times 1 status 500", "failure 2"}};
    for (const auto& [command, outcome] : cases) {
        LogIn();
        backend.Tell(command);
        EXPECT_EQ(AutoLogin(), outcome) << command;
        EXPECT_EQ(PlayerAccountManager::IsLogin(), outcome != "logged out") << command;
    }

    TakeReceived();
    manager.SetAccount(Account{.id = "without a session"});
    EXPECT_EQ(AutoLogin(), "logged out");
    EXPECT_TRUE(TakeReceived().empty());
}

TEST_F(PlayerAccount, ALateSessionCheckDoesNotBringAPastAccountBack)
{
    LogIn("138");
    // The check was started for the first account, yet the outcome must name the one that is
    // current when the answer comes.
    EXPECT_EQ(AutoLogin([&] { LogIn("139"); }), "account 1002");
    EXPECT_EQ(AutoLogin([&] { manager.SetAccount(std::nullopt); }), "logged out");
}

} // namespace
} // namespace Zelto
