/*
 * Sets up the app object and the consent before each test, and turns the backend's and the host's
 * raw text into values that tests can compare.
 */
#include "tests/support/backend_test.h"

#include "foundation/account/player_account_manager.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"

namespace Zelto {

BackendTest::BackendTest()
{
    HostValues::sApp = Object::Make("App")->Add<Component>();
    Consent::Give();
}

std::vector<Json> BackendTest::TakeReceived()
{
    return FromJson<std::vector<Json>>(backend.Tell("received"));
}

std::vector<std::string> BackendTest::TakeEvents()
{
    constexpr std::string_view kSchema = "app/event ";
    std::vector<std::string> events;
    // Takes all of the host's messages, so those of other schemas are gone after this call too.
    for (const std::string& line : host.TakeMessages()) {
        if (!line.starts_with(kSchema))
            continue;
        const Json event = Json::Parse(line.substr(kSchema.size()));
        events.push_back(event["name"].AsString() + " " + event["values"].Dump());
    }
    return events;
}

void BackendTest::LogIn(const std::string& phone)
{
    // The backend's reply becomes the account directly, without a login request from the app.
    PlayerAccountManager::GetInstance().SetAccount(Account::From(FromJson<UserData>(backend.Tell("account " + phone))));
}

} // namespace Zelto
