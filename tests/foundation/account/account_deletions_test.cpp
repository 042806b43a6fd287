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
    void Delete(const char* phone)
    {
        LogIn(phone);
        AccountDeletions::Ask(*manager.GetAccount(), Unowned([this] { ++failures; }));
        manager.SetAccount(std::nullopt);
    }
    std::string Accounts() const { return ReadFile(backendFolder + "/accounts.json"); }

    PlayerAccountManager& manager = PlayerAccountManager::GetInstance();
    int failures = 0;
};

TEST_F(Deletions, AreRepeatedUntilTheBackendItselfHasAnswered)
{
    for (const char* fault :
         {"refuse", "cut", "slow 50", "status 500", "code 500", "nonsense", R"(answer {"data":1})"}) {
        failures = 0;
        backend.Tell(fmt::format("fault /api/member/delete times 2 {}", fault));
        Delete("13812345678");
        RunSeconds(240);
        EXPECT_EQ(failures, 1) << fault;
        EXPECT_THAT(Accounts(), Not(HasSubstr("13812345678"))) << fault;
        TakeReceived();
        RunSeconds(120);
        EXPECT_THAT(TakeReceived(), IsEmpty()) << fault;
    }
}

TEST_F(Deletions, OutliveTheRunAndSpareWhoeverLogsInMeanwhile)
{
    backend.Tell("fault /api/member/delete refuse");
    Delete("13812345678");
    RunSeconds(1);
    HostValues::sApp->object().Destroy(); // and with it all that this run would still do
    HostValues::sApp = Object::Make("App")->Add<Component>();
    LogIn("13900000000");

    backend.Tell("mend");
    AccountDeletions::Resume();
    RunSeconds(1);
    EXPECT_THAT(Accounts(), Not(HasSubstr("13812345678")));
    EXPECT_THAT(Accounts(), HasSubstr("13900000000"));
}

TEST_F(Deletions, ComeBeforeTheNextLoginWithTheNumber)
{
    std::string heard;
    const auto finish = [&](const char* phone) {
        heard.clear();
        AccountDeletions::Finish(phone, Unowned([&](bool isDone) { heard += isDone ? "done" : "not yet"; }));
        RunSeconds(1);
        return heard;
    };
    backend.Tell("fault /api/member/delete times 2 refuse");
    Delete("13812345678");
    RunSeconds(1);
    EXPECT_EQ(finish("13900000000"), "done");
    EXPECT_EQ(finish("13812345678"), "not yet");
    EXPECT_EQ(finish("13812345678"), "done");

    LogIn("13812345678");
    RunSeconds(240);
    EXPECT_THAT(Accounts(), HasSubstr("13812345678")) << "a late repetition must not hit the new account";
}

} // namespace
} // namespace Zelto
