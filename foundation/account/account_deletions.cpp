#include "foundation/account/account_deletions.h"

#include <algorithm>
#include <vector>

#include "engine/scene/component.h"
#include "engine/storage/json.h"
#include "engine/storage/secure_store.h"
#include "foundation/app/host_values.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"

namespace Zelto::AccountDeletions {
namespace {

constexpr const char* kDeletionsKey = "user-deletions";
constexpr double kSecondsBetweenTries = 60;

struct Deletion
{
    std::string session, phone;
    FIELDS(session, phone)
};

std::vector<Deletion> Unanswered()
{
    const std::string stored = SecureStore::Get(kDeletionsKey).value_or("[]");
    return TryFromJson<std::vector<Deletion>>(stored).value_or(std::vector<Deletion>());
}

void Store(const std::vector<Deletion>& deletions)
{
    if (deletions.empty())
        SecureStore::Delete(kDeletionsKey);
    else
        SecureStore::Set(kDeletionsKey, ToJson(deletions));
}

bool IsUnanswered(const std::string& session)
{
    return std::ranges::count(Unanswered(), session, &Deletion::session) > 0;
}

void SetAnswered(const std::string& session)
{
    std::vector<Deletion> deletions = Unanswered();
    std::erase_if(deletions, [&](const Deletion& deletion) { return deletion.session == session; });
    Store(deletions);
}

/// The callback hears whether the account is deleted. A refusal is an answer too: the session may be over, or an
/// earlier try has come through whose answer was lost.
void Try(const std::string& session, const Callback<bool>& onOutcome)
{
    const auto onReply = [session, onOutcome](const Response& response) {
        const auto envelope = response.GetBizBody<Json>();
        const bool isDeleted = envelope && envelope->IsBizOk();
        if (isDeleted || response.IsRefusal())
            SetAnswered(session);
        onOutcome(isDeleted);
    };
    const auto onFailure = [onOutcome](int, const std::string&) { onOutcome(false); };
    HttpClient().SendRequest(DeleteAccountRequest(session), Unowned(onReply), Unowned(onFailure));
}

Routine KeepAsking(std::string session, Callback<bool> onFirstOutcome)
{
    while (IsUnanswered(session)) {
        const Pending<bool> outcome;
        Try(session, outcome.Setter());
        const bool isDeleted = co_await outcome;
        std::exchange(onFirstOutcome, {})(isDeleted);
        co_await Seconds(kSecondsBetweenTries);
    }
}

} // namespace

void Ask(const Account& account, Action onFailure)
{
    std::vector<Deletion> deletions = Unanswered();
    deletions.push_back({account.session, account.phone});
    Store(deletions);
    const auto onOutcome = [onFailure](bool isDeleted) {
        if (!isDeleted)
            onFailure();
    };
    HostValues::sApp->Start(KeepAsking(account.session, Unowned(onOutcome)));
}

void Resume()
{
    for (const Deletion& deletion : Unanswered())
        HostValues::sApp->Start(KeepAsking(deletion.session, {}));
}

void Finish(const std::string& phone, Callback<bool> onDone)
{
    const std::vector<Deletion> deletions = Unanswered();
    const auto next = std::ranges::find(deletions, phone, &Deletion::phone);
    if (next == deletions.end())
        return onDone(true);
    const auto goOn = [phone, onDone, session = next->session](bool) {
        if (IsUnanswered(session))
            onDone(false);
        else
            Finish(phone, onDone);
    };
    Try(next->session, Unowned(goOn));
}

} // namespace Zelto::AccountDeletions
