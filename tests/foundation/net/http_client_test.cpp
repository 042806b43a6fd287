/*
 * Requests go through the real client to a local backend, whose faults are set by text commands
 * and whose received requests are read back as JSON. Send turns the callbacks into one short text,
 * so that a test can compare status, failure type and message at once. Other tests look at the
 * traffic itself, the event list or the host's log. The Take functions hand over what has gathered
 * and start anew, so a test calls them before the part it wants to look at alone.
 */
#include "foundation/net/http_client.h"

#include "engine/storage/preferences.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"
#include "foundation/catalogue/book_payload.h"
#include "foundation/net/requests.h"
#include "foundation/net/secrets.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::AllOf, testing::Contains, testing::Each, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty,
    testing::MatchesRegex, testing::Not, testing::StartsWith;

// Adds to the backend fixture the ways to send one request and look at its outcome, its host or
// its tablet name.
class BackendClient : public BackendTest
{
protected:
    /// Sends, waits, and gives the status or "TYPE message".
    std::string Send(const Request& request)
    {
        // Both callbacks append to the same text, so a second answer within the wait would show as
        // a longer outcome. The response is kept in last on success alone; after a failure last
        // still holds an earlier one.
        std::string outcome;
        const auto onSuccess = [&](const Response& response) {
            last = response;
            outcome += std::to_string(response.code);
        };
        const auto onFailure = [&](int type, const std::string& text) { outcome += fmt::format("{} {}", type, text); };
        HttpClient().SendRequest(request, Unowned(onSuccess), Unowned(onFailure));
        EXPECT_TRUE(RunUntil([&] { return !outcome.empty(); }));
        return outcome;
    }

    std::string HostOfNextRequest()
    {
        // Emptying the list first makes entry 0 the request sent here. If none arrives, at(0)
        // throws instead of giving a stale host.
        TakeReceived();
        Send(BookListRequest());
        return TakeReceived().at(0)["headers"]["Host"].AsString();
    }

    /// By the requests since the last call.
    std::vector<std::string> TabletsNamed()
    {
        std::vector<std::string> names;
        // Dump keeps the JSON form: a missing header gives null without quotes, a name comes with
        // its quotes.
        for (const Json& request : TakeReceived())
            names.push_back(request["headers"]["Device-ID"].Dump());
        return names;
    }

    void LoseOneRequest()
    {
        // The network is off for this one request and on again for the next. The outcome starts
        // with 1, the same failure type that a time-out gives.
        backend.SetNetwork(false);
        EXPECT_THAT(Send(BookListRequest()), StartsWith("1 "));
        backend.SetNetwork(true);
    }

    Response last;
};

TEST_F(BackendClient, SendsTheHostsValuesAndReportsAnEvent)
{
    HostValues::DEVICE_MODEL = "Pad 9";
    HostValues::VERSION = "2.1";
    // The delay of 1.5 seconds must come back as the cost in the success event below.
    backend.Tell("fault /api slow 1.5");
    EXPECT_EQ(Send(BookListRequest()), "200");
    EXPECT_THAT(host.log, Contains("i HttpClient request: POST https://api.zelto.test/api/book/list"));

    const Json headers = TakeReceived().at(0)["headers"];
    const std::pair<const char*, const char*> expected[] = {{"Content-Type", "application/json;charset=utf-8"},
                                                            {"Device-Model", "Pad 9"},
                                                            {"App-Version", "2.1"},
                                                            {"App-Name", "zelto"},
                                                            {"Service-Phase", "production"}};
    for (const auto& [name, value] : expected)
        EXPECT_EQ(headers[name].AsString(), value);
    EXPECT_THAT(headers["Device-Timestamp"].AsString(), MatchesRegex("....-..-.. ..:..:.."));
    EXPECT_THAT(TakeEvents(), ElementsAre(StartsWith(
                                  R"(server_api_success {"url":"https://api.zelto.test/api/book/list","cost":"1.5")")));
}

TEST_F(BackendClient, EachFailureHasItsTypeALogLineAndAnEvent)
{
    // 399 still counts as a success and 400 is the first of the failures here. Its event is taken
    // away before the loop, which expects exactly one event per case.
    backend.Tell("fault / times 1 status 399");
    EXPECT_EQ(Send(BookListRequest()), "399");
    TakeEvents();

    // Each outcome is the type, a space and the message: "2 Error response code 400" gives type 2,
    // and substr(2) gives the message that log and event must repeat.
    const std::pair<const char*, std::string> cases[] = {{"status 400", "2 Error response code 400"},
                                                         {"huge", "4 Request is not finished!"},
                                                         {"slow 46", "1 Timeout was reached"}};
    for (const auto& [fault, outcome] : cases) {
        backend.Tell(fmt::format("fault / times 1 {}", fault));
        EXPECT_EQ(Send(BookListRequest()), outcome);
        EXPECT_EQ(host.errors.back(), "HttpClient error: https://api.zelto.test/api/book/list," + outcome.substr(2));
        const auto values = fmt::format(R"("type":"{}","message":"{}")", outcome[0], outcome.substr(2));
        EXPECT_THAT(TakeEvents(), ElementsAre(AllOf(StartsWith("server_api_error"), HasSubstr(values))));
    }

    TakeReceived();
    // A method number without a meaning to the client fails before anything is sent, so the
    // backend has received nothing.
    EXPECT_EQ(Send(EasyRequest(Request::Method(7), "/api/book/list")), "3 Http request method is null!");
    EXPECT_TRUE(TakeReceived().empty());
}

TEST_F(BackendClient, EverySecondNetworkErrorSwitchesTheHostUnlessOneIsStored)
{
    // An index of 5 is harmless: requests go to the first host, and the index stored after the
    // switch is 1, not 6. The good request between the two lost ones does not start the count
    // again.
    Preferences::SetInt("service_host_index", 5);
    LoseOneRequest();
    EXPECT_EQ(HostOfNextRequest(), "api.zelto.test");
    LoseOneRequest();
    EXPECT_EQ(HostOfNextRequest(), "api-backup.zelto.test");
    // The stored settings are read again first, so that the index is not merely the value in
    // memory.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("service_host_index"), 1);

    Preferences::SetString("service_host", "api-staging.zelto.test");
    LoseOneRequest();
    LoseOneRequest();
    EXPECT_EQ(HostOfNextRequest(), "api-staging.zelto.test");
    // While service_host is set, it wins over the index. Without it the first host is used, not
    // the backup that index 1 gave before the last two losses.
    Preferences::DeleteKey("service_host");
    EXPECT_EQ(HostOfNextRequest(), "api.zelto.test");
}

TEST_F(BackendClient, ARequestEndsSilentlyWithItsOwner)
{
    const Ref<Component> hidden = Object::Make("Hidden")->Add<Component>();
    const Ref<Component> destroyed = Object::Make("Destroyed")->Add<Component>();
    for (const Ref<Component>& owner : {hidden, destroyed})
        HttpClient(owner.get()).SendRequest(BookListRequest(), [](const Response&) { ADD_FAILURE(); });
    // Being switched off is enough to end the request; switching the owner on again does not bring
    // it back.
    hidden->SetActive(false);
    hidden->SetActive(true);
    destroyed->object().Destroy();

    // Fifty seconds are longer than the 46 that give a time-out above, so neither an answer nor a
    // late failure event may come from either request.
    RunSeconds(50);
    EXPECT_THAT(TakeEvents(), IsEmpty());
}

TEST_F(BackendClient, RequestsCarryTheirFieldsInOrder)
{
    // The values differ from each other, so that two swapped fields would show. Bodies are
    // compared as text, which makes the order of the fields count too. A GET has no body, and its
    // line therefore ends in a space.
    const Account account{"s", "id", 5, "4-6", "girl", "138", "cat.png", "a@b", "Mia", "2020"};
    const std::pair<Request, const char*> cases[] = {
        {VerificationCodeRequest("138", "overseas"),
         R"(POST /api/member/verify/code {"phone":"138","area":"overseas"})"},
        {SyncAccountProfileRequest(account),
         R"(POST /api/member/info/update {"session":"s","phone":"138","name":"Mia","email":"a@b","sex":"girl",)"
         R"("age":5,"age_range":"4-6","profile_photo":"cat.png","birthday":"2020"})"},
        {UploadGameSaveRequest("draw", "{\"画\":1}"),
         R"(POST /api/user/game-process-archives/update {"session":"","game_type":"draw",)"
         R"("game_process_config":"{\"画\":1}"})"},
        {EasyRequest(Request::Method::POST, kVersionCheckPath), "POST /api/version/update {}"},
        {EasyRequest("/product"), "GET /product "},
    };
    for (const auto& [request, line] : cases) {
        EXPECT_EQ(Send(request), "200");
        const Json got = TakeReceived().at(0);
        EXPECT_EQ(got["method"].AsString() + " " + got["path"].AsString() + " " + got["body"].AsString(), line);
    }
}

TEST_F(BackendClient, AReplyOfAnotherShapeHasNoData)
{
    // From no JSON at all to the right shape with a wrong content: 1e99 fits no integer, and the
    // hundred thousand open brackets would exhaust the stack of a parser that follows them without
    // a limit. The request itself still succeeds with 200; what is missing is the data.
    const std::string faults[] = {"nonsense",
                                  "answer",
                                  "answer null",
                                  "answer [1,2]",
                                  R"(answer {"code":100})",
                                  R"(answer {"code":100,"data":null})",
                                  R"(answer {"code":100,"data":{"book_name":"a"}})",
                                  R"(answer {"code":100,"data":[{"series_id":1e99}]})",
                                  R"(answer {"code":100,"data":[{"book_name":"a")",
                                  "answer " + std::string(100'000, '[')};
    for (const std::string& fault : faults) {
        backend.Tell("fault / times 1 " + fault);
        EXPECT_EQ(Send(BookListRequest()), "200");
        EXPECT_FALSE(last.GetDataBody<std::vector<BookPayload>>()) << fault.substr(0, 60);
    }
}

TEST_F(BackendClient, NeitherSessionNorCodeNorNumberReachesLogEventsOrTrace)
{
    const std::string phone = "13812345678";
    Send(UserLoginRequest(phone, desk::LocalBackend::kTestCode));
    const UserData user = last.GetDataBody<UserData>().value();
    // From here on the account's session also travels in requests that take it from the manager,
    // such as the download.
    PlayerAccountManager::GetInstance().SetAccount(Account::From(user));
    Send(CheckSessionRequest(user.session));
    Send(DownloadGameSaveRequest("draw"));
    Send(DeleteAccountRequest(user.session));

    // A short or empty session would make the search below worthless, as an empty text is found in
    // each line.
    ASSERT_GE(user.session.size(), 32u);
    EventTracker::SendEventWithMessage("login_send_code_fail", "Too many codes for " + phone);
    EXPECT_THAT(host.log, Contains(R"(i HttpClient request: {"phone":"138****5678","verify_code":"***"})"));
    for (const auto& lines : {host.log, TakeEvents(), TakeTrace()})
        EXPECT_THAT(lines, Each(AllOf(Not(HasSubstr(user.session)), Not(HasSubstr(phone)))));
}

TEST_F(BackendClient, OnlyTheVersionCheckPrecedesTheConsentAndItNamesNoTablet)
{
    Preferences::DeleteAll();
    HostValues::DEVICE_ID = "this one";
    // Besides the given request, a waiting one for the book list is tried and must give no answer.
    // The minute that follows would let anything merely delayed arrive; the result names the
    // tablets of what did.
    const auto ask = [&](const Request& request) {
        HttpClient().SendRequest(request);
        EXPECT_FALSE(HttpClient::Ask({BookListRequest()}, 2)[0]);
        RunSeconds(60);
        return TabletsNamed();
    };
    EXPECT_THAT(ask(EasyRequest(Request::Method::POST, kVersionCheckPath)), ElementsAre("null"));
    EXPECT_THAT(ask(UploadGameSaveRequest("draw", "{}")), IsEmpty());

    Consent::Give();
    // The upload from before the consent now goes out, this time with the tablet's name. It is the
    // one request: the unanswered book lists are not sent later.
    RunSeconds(1);
    EXPECT_THAT(TabletsNamed(), ElementsAre(R"("this one")")) << "what was held back must follow";
}

TEST(Secrets, AreMaskedAlsoInTextThatIsNotJson)
{
    // An escaped quote does not end a value, a value cut off by the end of the text is masked as
    // well, and "session" as a value is not taken for a key. Of a phone number the digits stay and
    // the four before the last four are hidden: 51234567 becomes ****4567, while 013 under another
    // name is left alone.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"session" : "a\"b","x":{"session":"c"}})", R"({"session" : "***","x":{"session":"***"}})"},
        {R"({"verify_code":123456,"n":1})", R"({"verify_code":"***","n":1})"},
        {R"({"data":{"session":"cut o)", R"({"data":{"session":"***")"},
        {R"({"session":"ends in \)", R"({"session":"***")"},
        {R"({"message":"session","session":)", R"({"message":"session","session":)"},
        {R"({"phone":"013812345678","name":"013"})", R"({"phone":"0138****5678","name":"013"})"},
        {R"({"phone":"17951 +86 138-1234 5678"})", R"({"phone":"1795186138****5678"})"},
        {R"({"phone":51234567,"area":"overseas"})", R"({"phone":"****4567","area":"overseas"})"},
    };
    for (const auto& [text, masked] : cases)
        EXPECT_EQ(MaskSecrets(text), masked);
}

} // namespace
} // namespace Zelto
