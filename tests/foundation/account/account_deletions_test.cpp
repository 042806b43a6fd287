/*
 * Checks how the deletion of an account is asked for, repeated, settled after a restart and called
 * off, against a test backend that is told which requests to spoil. Delete leaves a request under
 * way, RunSeconds lets answers and repetitions come, and StartAnew plays the change from one run
 * to the next. The notices collect in heard, while Accounts shows whether the backend still lists
 * the number.
 */
#include "foundation/account/account_deletions.h"

#include "engine/storage/files.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/host_values.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::HasSubstr, testing::IsEmpty, testing::Not;

class Deletions : public BackendTest
{
protected:
    /// As the account page does it: the account is let go of at once.
    void Delete(const char* phone = kPhone)
    {
        // Ask dereferences the manager's account, so the login must come first and the account may
        // be let go of only afterwards.
        LogIn(phone);
        AccountDeletions::Ask(*manager.GetAccount(), Listener());
        manager.SetAccount(std::nullopt);
    }
    AccountDeletions::OnFailure Listener()
    {
        // Each call adds to the string, so comparing all of it checks the number and order of the
        // notices too.
        return Unowned([this](bool isStillTried) { heard += isStillTried ? "still tried, " : "failed, "; });
    }
    void StartAnew()
    {
        HostValues::sApp->object().Destroy(); // and with it all that this run would still do
        HostValues::sApp = Object::Make("App")->Add<Component>();
        AccountDeletions::Resume(Listener());
    }
    std::string Accounts() const { return ReadFile(backendFolder + "/accounts.json"); }

    static constexpr const char* kPhone = "13812345678";
    PlayerAccountManager& manager = PlayerAccountManager::GetInstance();
    std::string heard;
};

TEST_F(Deletions, AreRepeatedUntilTheBackendItselfHasAnswered)
{
    // Each fault spoils the first request and one repetition, and the third request gets through.
    // The user must still hear of it just once, and nothing may be sent after the backend has
    // confirmed.
    for (const char* fault :
         {"refuse", "cut", "slow 50", "status 500", "code 500", "nonsense", R"(answer {"data":1})"}) {
        heard.clear();
        backend.Tell(fmt::format("fault /api/member/delete times 2 {}", fault));
        Delete();
        RunSeconds(240);
        EXPECT_EQ(heard, "still tried, ") << fault;
        EXPECT_THAT(Accounts(), Not(HasSubstr(kPhone))) << fault;
        TakeReceived();
        RunSeconds(120);
        EXPECT_THAT(TakeReceived(), IsEmpty()) << fault;
    }
}

TEST_F(Deletions, OutliveTheRunAndSpareWhoeverLogsInMeanwhile)
{
    backend.Tell("fault /api/member/delete refuse");
    Delete();
    RunSeconds(1);
    LogIn("13900000000");
    backend.Tell("mend");
    StartAnew();
    RunSeconds(1);
    EXPECT_THAT(Accounts(), Not(HasSubstr(kPhone)));
    EXPECT_THAT(Accounts(), HasSubstr("13900000000"));
}

TEST_F(Deletions, WithoutANetworkHaveFailedForGood)
{
    // Unlike a refused request, one made without a network is given up at once. Neither the
    // returning network nor a new run sends it again, so the account stays.
    backend.SetNetwork(false);
    Delete();
    RunSeconds(1);
    backend.SetNetwork(true);
    RunSeconds(120);
    StartAnew();
    RunSeconds(120);
    EXPECT_EQ(heard, "failed, ");
    EXPECT_THAT(Accounts(), HasSubstr(kPhone));
}

TEST_F(Deletions, AreVoidOnceTheAccountHasBeenUsedSince)
{
    // Only the first request is refused, so the backend would carry out a repetition. That the
    // number is still listed shows that the save in between has voided the deletion.
    const std::pair<const char*, std::function<void()>> laterTries[] = {
        {"in the same run", [&] { RunSeconds(120); }},
        {"in the next run", [&] { StartAnew(); }},
        {"before a login", [&] { AccountDeletions::Finish(kPhone, {}); }}};
    for (const auto& [when, tryAgain] : laterTries) {
        backend.Tell("fault /api/member/delete times 1 refuse");
        Delete();
        RunSeconds(1);
        backend.Tell(fmt::format("save {} draw 1900000000 {}", kPhone, when)); // by another tablet
        tryAgain();
        RunSeconds(240);
        EXPECT_THAT(Accounts(), HasSubstr(kPhone)) << when;
    }
}

TEST_F(Deletions, WhoseOutcomeARunDidNotLiveToHearAreSettledInTheNext)
{
    const std::pair<const char*, const char*> cases[] = {{"refuse", "failed, "}, {"cut", ""}};
    for (const auto& [fault, notice] : cases) {
        heard.clear();
        backend.Tell(fmt::format("fault /api/member/delete times 1 {}", fault));
        Delete();
        // No time passes after Delete, so the first run hears no outcome. The next one reports a
        // failure after "refuse", where the account remains, and nothing after "cut", where it is
        // gone.
        StartAnew();
        RunSeconds(120);
        EXPECT_EQ(heard, notice) << fault;
        EXPECT_EQ(Accounts().find(kPhone) != std::string::npos, !heard.empty()) << fault;
    }
}

TEST_F(Deletions, ComeBeforeTheNextLoginWithTheNumber)
{
    bool isDone = false;
    const auto finish = [&](const char* phone, double seconds = 1) {
        isDone = false;
        AccountDeletions::Finish(phone, Unowned([&] { isDone = true; }));
        RunSeconds(seconds);
        return isDone;
    };
    backend.Tell("fault /api/member/delete times 1 refuse");
    Delete();
    RunSeconds(1);
    EXPECT_TRUE(finish("13900000000"));
    EXPECT_THAT(Accounts(), HasSubstr(kPhone));
    EXPECT_TRUE(finish(kPhone));
    EXPECT_THAT(Accounts(), Not(HasSubstr(kPhone)));

    LogIn(kPhone);
    RunSeconds(240);
    EXPECT_THAT(Accounts(), HasSubstr(kPhone)) << "a late repetition must not hit the new account";

    backend.Tell("fault /api/member/delete times 1 slow 30");
    Delete();
    EXPECT_FALSE(finish(kPhone)) << "the request might yet reach whoever logs in";
    RunSeconds(30);
    EXPECT_TRUE(isDone);

    backend.Tell("fault /api/member/delete code 500");
    Delete();
    EXPECT_TRUE(finish(kPhone)) << "a family must get in, even if the backend never deletes";
    // Finish let the login in with the deletion undone. Once withdrawn, it must not be repeated by
    // this run or the next.
    AccountDeletions::Withdraw(kPhone);
    backend.Tell("mend");
    RunSeconds(240);
    StartAnew();
    RunSeconds(240);
    EXPECT_THAT(Accounts(), HasSubstr(kPhone)) << "somebody has logged in since";
}

TEST_F(Deletions, LetOthersInSoonHoweverSlowTheBackendIs)
{
    backend.Tell("fault /api/user/game-process-archives/detail slow 20");
    backend.Tell("fault /api/member/delete slow 50");
    Delete();
    RunSeconds(200);
    bool isDone = false;
    AccountDeletions::Finish("13900000000", Unowned([&] { isDone = true; }));
    RunSeconds(120);
    EXPECT_TRUE(isDone);
}

TEST_F(Deletions, NeverReachAnAccountThatSomebodyIsLoggingInTo)
{
    bool isDone = false;
    const auto finish = [&] { AccountDeletions::Finish(kPhone, Unowned([&] { isDone = true; })); };
    backend.Tell("fault /api/member/delete times 1 refuse");
    Delete();
    RunSeconds(50);
    // The repetition after the refusal starts between seconds 50 and 70. Slowed from second 50 on,
    // it is still under way when the login asks at 70.
    backend.Tell("fault /api/member/delete times 1 slow 30");
    RunSeconds(20);
    finish();
    RunSeconds(1);
    EXPECT_FALSE(isDone) << "a repetition is under way";
    RunSeconds(30);
    EXPECT_TRUE(isDone);

    backend.Tell("fault /api/member/delete times 2 refuse");
    Delete();
    RunSeconds(50);
    finish();
    RunSeconds(1);
    TakeReceived();
    // As the first half shows, a repetition would normally fall into these seconds. It is held
    // back for the login and comes later, since nobody has got in.
    RunSeconds(40);
    EXPECT_THAT(TakeReceived(), IsEmpty()) << "the login may still be under way";
    RunSeconds(120);
    EXPECT_THAT(Accounts(), Not(HasSubstr(kPhone))) << "nobody has got in";
}

} // namespace
} // namespace Zelto
