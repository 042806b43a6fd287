/*
 * Sends the app's own requests to a LocalBackend over the web layer and checks the answers about
 * sessions, saves, login codes, packs and faults, and that the server ends with its program. A
 * request goes through Call, which posts its JSON by way of Ask and parses the reply; CodeOf keeps
 * just the code. In these tests 100 means success, 101 a refused login and 102 a request without a
 * valid session. The Tell lines steer the backend from outside, and their effects last into the
 * requests that follow.
 */
#include <csignal>

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/web/web_transfer.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "tests/support/backend_test.h"

namespace desk {
namespace {

using namespace Zelto;

class Server : public BackendTest
{
protected:
    // A bare path is given the test host, while a full address, such as a zip_url out of a reply,
    // goes out as it is. If the transfer does not end in time the test is marked as failed, but
    // the reply is still returned.
    static WebReply Ask(WebRequest request)
    {
        request.url = request.url.starts_with('/') ? "https://api.zelto.test" + request.url : request.url;
        const WebTransfer transfer(std::move(request));
        EXPECT_TRUE(RunUntil([&] { return transfer.IsDone(); }));
        return transfer.Reply();
    }

    // Posts every request, whatever method the request itself names.
    static Json Call(const Request& request)
    {
        const WebReply reply = Ask({.url = request.GetPath(),
                                    .method = WebMethod::Post,
                                    .headers = {{"Content-Type", "application/json"}},
                                    .body = request.GetBody().Dump()});
        return Json::Parse(reply.body);
    }

    static int CodeOf(const Request& request) { return Call(request)["code"].AsInteger(); }
};

TEST_F(Server, KeepsEachMembersSavesAcrossARestartAndNoSessionOnDisk)
{
    const Json first = Call(UserLoginRequest("138", LocalBackend::kTestCode))["data"];
    EXPECT_TRUE(first["is_newer"].AsBool());
    LogIn("138");
    // The clock is set in milliseconds and the save is stamped in seconds, hence the 1700000000
    // below.
    Clock::SetUtc(1'700'000'000'000);
    EXPECT_EQ(CodeOf(UploadGameSaveRequest("draw", "stars")), 100);

    // Opening a second backend on the same folder stands for the restart.
    const LocalBackend restarted({.folder = backendFolder});
    const std::string session = first["session"].AsString();
    EXPECT_EQ(Call(CheckSessionRequest(session))["data"]["id"], first["id"]);
    EXPECT_EQ(Call(DownloadGameSaveRequest("draw"))["data"].Dump(),
              R"({"game_type":"draw","game_process_config":"stars","last_update_time_stamp":1700000000})");
    // The session was accepted after the restart, yet its text must not be found in the accounts
    // file. A change to how sessions are stored has to keep both.
    EXPECT_THAT(ReadFile(backendFolder + "/accounts.json"), testing::Not(testing::HasSubstr(session)));

    EXPECT_EQ(CodeOf(DeleteAccountRequest(session)), 100);
    EXPECT_EQ(CodeOf(DownloadGameSaveRequest("draw")), 102);
    // Logging in again after the deletion must make a new account, not bring the old one back.
    EXPECT_NE(Call(UserLoginRequest("138", LocalBackend::kTestCode))["data"]["id"], first["id"]);
}

TEST_F(Server, ChecksSessionsAndKeepsMembersApart)
{
    EXPECT_EQ(CodeOf(UserLoginRequest("138", "000000")), 101);
    EXPECT_EQ(CodeOf(DownloadGameSaveRequest("draw")), 102);
    // Gives 138 a save stamped 1000. Member 139 must then see the stamp 0, not that one.
    backend.Tell("save 138 draw 1000 stars");
    LogIn("139");
    EXPECT_EQ(Call(DownloadGameSaveRequest("draw"))["data"]["last_update_time_stamp"].AsInteger(), 0);
    backend.Tell("expire");
    EXPECT_EQ(CodeOf(UploadGameSaveRequest("draw", "moon")), 102);
}

TEST_F(Server, EndsNoSessionThatIsInUseHoweverOftenOthersLogIn)
{
    const Json session = Call(UserLoginRequest("138", LocalBackend::kTestCode))["data"]["session"];
    for (int day = 0; day < 20; ++day) {
        Call(UserLoginRequest("138", LocalBackend::kTestCode));
        // This check is what keeps the first session in use. Without it, the 20 further logins
        // would test an idle one.
        EXPECT_EQ(CodeOf(CheckSessionRequest(session.AsString())), 100);
    }
}

TEST_F(Server, PrintsALoginCodeThatWorksOnceAndForItsNumberOnly)
{
    testing::internal::CaptureStderr();
    const LocalBackend printing({.folder = CacheFolder() + "/printing", .loginCode = ""});
    EXPECT_EQ(CodeOf(VerificationCodeRequest("138", VerificationCodeRequest::AREA_MAINLAND)), 100);
    const std::string console = testing::internal::GetCapturedStderr();
    ASSERT_THAT(console, testing::MatchesRegex("The login code for 138 is [0-9]{6}\n"));

    // The output ends in six digits and a line break, so the code starts 7 characters from the
    // end.
    const std::string code = console.substr(console.size() - 7, 6);
    EXPECT_EQ(CodeOf(UserLoginRequest("138", "")), 101);
    // The refused tries come first on purpose: the code has to survive them, work once for 138,
    // and then be spent.
    EXPECT_EQ(CodeOf(UserLoginRequest("139", code)), 101);
    EXPECT_EQ(CodeOf(UserLoginRequest("138", code)), 100);
    EXPECT_EQ(CodeOf(UserLoginRequest("138", code)), 101);
}

TEST_F(Server, ServesWhatItsCatalogueNamesAndNothingOutsideItsFolders)
{
    WriteFile(packsFolder + "/catalogue.json",
              R"([{"book_name":"food","series_id":7,"md5sum":"0f","zip":"food.zip","cover":"food.png"}])");
    WriteFile(packsFolder + "/food.zip", "pages");
    WriteFile(packsFolder + "/food.png", "cover");
    const Json book = Call(BookListRequest())["data"].Items()[0];
    EXPECT_EQ(Ask({.url = book["zip_url"].AsString()}).body, "pages");
    EXPECT_EQ(Ask({.url = book["cover_url"].AsString()}).body, "cover");
    for (const char* page : {"/product", "/static/zelto/terms.html", "/static/zelto/privacy.html"})
        EXPECT_THAT(Ask({.url = page}).body, testing::HasSubstr("<h1>"));

    // %2F is an encoded slash, so the decoded path would climb out of the packs folder. Encoded,
    // it reaches the server without the client folding the dots away.
    EXPECT_EQ(Ask({.url = "/packs/..%2Fbackend%2Fcertificate.pem"}).status, 404);
    // The topic is a path that leads upwards. Joined to a folder without a check, it would put the
    // upload outside, which the last line rules out.
    const std::vector<FormPart> form = {{"topic", "../../out"}, {"phone", "1"}, {"log_time", "1"}, {"file", "x", "x"}};
    EXPECT_THAT(Ask({.url = kLogUploadPath, .method = WebMethod::Post, .form = form}).body, testing::HasSubstr("103"));
    EXPECT_FALSE(FileExists(CacheFolder() + "/out.gz"));
}

TEST_F(Server, ShowsFaultsOnlyWhereAndAsOftenAsItIsTold)
{
    const EasyRequest versionCheck(Request::Method::POST, kVersionCheckPath);
    backend.Tell("upgrade forced");
    // The first call passes, the next two answer 7, and the fourth passes again. The version
    // checks in between must neither use up the fault nor suffer from it.
    backend.Tell("fault /api/book after 1 times 2 code 7");
    std::vector<int> codes;
    for (int i = 0; i < 4; ++i) {
        codes.push_back(CodeOf(BookListRequest()));
        const auto upgrade = FromJsonValue<UpgradeInfo>(Call(versionCheck)["data"]);
        EXPECT_TRUE(upgrade.IsValid() && upgrade.need_force_update);
    }
    EXPECT_THAT(codes, testing::ElementsAre(100, 7, 7, 100));
    EXPECT_THROW(backend.Tell("fault /api slow very"), Failure);
}

TEST_F(Server, EndsWhenTheProgramThatStartedItIsKilled)
{
    ASSERT_EQ(prctl(PR_SET_CHILD_SUBREAPER, 1), 0); // the orphan comes to us
    const pid_t program = fork();
    if (program == 0) {
        const LocalBackend doomed({.folder = CacheFolder() + "/doomed"});
        // SIGKILL runs no destructors, so the backend gets no word from its owner and has to
        // notice the death by itself. It also keeps the child from running on into the rest of the
        // test.
        raise(SIGKILL);
    }
    int status = 0;
    ASSERT_EQ(waitpid(program, &status, 0), program);
    ASSERT_TRUE(WIFSIGNALED(status));
    // The first wait collected the killed program. This one collects the orphaned server, whose
    // status 0 shows that it ended by itself and not by a signal.
    EXPECT_GT(wait(&status), 0);
    EXPECT_EQ(status, 0);
}

} // namespace
} // namespace desk
