#include "foundation/account/account_deletions.h"

#include <algorithm>
#include <limits>
#include <map>
#include <vector>

#include "engine/scene/component.h"
#include "engine/storage/json.h"
#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "foundation/app/host_values.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"
#include "foundation/saves/player_save_data_loader.h"
#include "foundation/utils/md5.h"

namespace Zelto::AccountDeletions {
namespace {

constexpr const char* kDeletionsKey = "user-deletions";
constexpr const char* kForgetKey = "user-toForget";
constexpr double kSecondsBetweenTries = 60;

// A request that is under way, or begins during a login, could reach the account when somebody has just got in.
std::vector<TaskHandle> sTries;
double sEndOfLogin = 0; ///< At the latest.

struct Deletion
{
    std::string phone;
    std::string holdings; ///< What the backend kept for the account at the parent's wish.
    FIELDS(phone, holdings)
};
using Deletions = std::map<std::string, Deletion>; ///< By the account's session.

Deletions Unanswered()
{
    return TryFromJson<Deletions>(SecureStore::Get(kDeletionsKey).value_or("{}")).value_or(Deletions());
}

void Store(const Deletions& deletions)
{
    if (deletions.empty())
        SecureStore::Delete(kDeletionsKey);
    else
        SecureStore::Set(kDeletionsKey, ToJson(deletions));
}

void Note(const std::string& session, const Deletion& deletion)
{
    Deletions deletions = Unanswered();
    deletions[session] = deletion;
    Store(deletions);
}

void Forget(const std::string& session)
{
    Deletions deletions = Unanswered();
    deletions.erase(session);
    Store(deletions);
}

using Answer = Pending<std::optional<Response>>;

Answer Send(const Request& request)
{
    const Answer answer;
    HttpClient().SendRequest(request, Unowned([answer](const Response& response) { answer.Set(response); }),
                             Unowned([answer](int, const std::string&) { answer.Set(std::nullopt); }));
    return answer;
}

std::vector<Answer> Look(const std::string& session)
{
    std::vector<Answer> answers;
    for (const std::string& type : PlayerSaveDataLoader::GameTypes())
        answers.push_back(Send(DownloadGameSaveRequest(type, session)));
    return answers;
}

/// What the backend keeps for the account, as a sum that changes with the next use. Empty when the session leads to no
/// account any more; none without an answer.
Routine ReadHoldings(std::vector<Answer> look, std::optional<std::string>* holdings)
{
    std::string all;
    for (const Answer& answer : look) {
        const std::optional<Response> response = co_await answer;
        if (response && response->IsRefusal())
            co_return void(*holdings = "");
        const auto envelope = response ? response->GetBizBody<Json>() : std::nullopt;
        if (!envelope || !envelope->IsBizOk())
            co_return;
        all += response->body;
    }
    *holdings = Md5::ComputeString(all);
}

/// A refusal is an answer too: the session may be over, or an earlier try has come through whose answer was lost.
Routine Try(std::string session, bool* isDeleted)
{
    const auto answer = Send(DeleteAccountRequest(session));
    const std::optional<Response> response = co_await answer;
    const auto envelope = response ? response->GetBizBody<Json>() : std::nullopt;
    *isDeleted = envelope && envelope->IsBizOk();
    if (*isDeleted || (response && response->IsRefusal()))
        Forget(session);
}

/// Tries once more, unless the account has been used since.
Routine Repeat(std::string session, std::vector<Answer> look, OnFailure onFailure)
{
    std::optional<std::string> holdings;
    co_await ReadHoldings(look, &holdings);
    const Deletions deletions = Unanswered();
    const auto deletion = deletions.find(session);
    if (!holdings || deletion == deletions.end())
        co_return;
    if (holdings == deletion->second.holdings) {
        bool isDeleted = false;
        co_await Try(session, &isDeleted);
    } else {
        Forget(session);
        if (!holdings->empty())
            onFailure(false);
    }
}

void KeepAsking(const std::string& session, const OnFailure& onFailure)
{
    if (!Unanswered().contains(session))
        return;
    std::erase_if(sTries, std::not_fn(&TaskHandle::IsRunning));
    if (Clock::RealTime() >= sEndOfLogin)
        sTries.push_back(HostValues::sApp->Start(Repeat(session, Look(session), onFailure)));
    HostValues::sApp->After(kSecondsBetweenTries, [session, onFailure] { KeepAsking(session, onFailure); });
}

Routine TryFirst(std::string session, std::string phone, OnFailure onFailure)
{
    bool isDeleted = false;
    co_await Try(session, &isDeleted);
    if (isDeleted)
        co_return;

    std::optional<std::string> holdings;
    if (Unanswered().contains(session))
        co_await ReadHoldings(Look(session), &holdings);
    if (!holdings) {
        Forget(session);
        co_return onFailure(false);
    }
    Note(session, {phone, *holdings});
    HostValues::sApp->After(kSecondsBetweenTries, [session, onFailure] { KeepAsking(session, onFailure); });
    onFailure(true);
}

Routine FinishAll(std::string phone, Action onDone)
{
    const auto areTriesOver = [] { return std::ranges::none_of(sTries, &TaskHandle::IsRunning); };
    sEndOfLogin = std::numeric_limits<double>::infinity(); // No try begins any more.
    co_await Until(areTriesOver);
    const Deletions deletions = Unanswered();
    for (const auto& [session, deletion] : deletions)
        if (deletion.phone == phone)
            co_await Repeat(session, Look(session), {});
    sEndOfLogin = Clock::RealTime() + HttpClient::TIMEOUT;
    onDone();
}

} // namespace

void Ask(const Account& account, OnFailure onFailure)
{
    Note(account.session, {.phone = account.phone});
    // Before the request: whenever the backend has deleted the account, this tablet forgets it too.
    Preferences::SetString(kForgetKey, PlayerSaveDataManager::GetInstance().GetPlayerId());
    Preferences::Save();
    sTries.push_back(HostValues::sApp->Start(TryFirst(account.session, account.phone, std::move(onFailure))));
}

void Resume(const OnFailure& onFailure)
{
    for (const auto& [session, deletion] : Unanswered())
        KeepAsking(session, onFailure);
}

void Finish(const std::string& phone, Action onDone)
{
    HostValues::sApp->Start(FinishAll(phone, std::move(onDone)));
}

void Withdraw(const std::string& phone)
{
    Deletions deletions = Unanswered();
    std::erase_if(deletions, [&](const auto& deletion) { return deletion.second.phone == phone; });
    Store(deletions);
}

std::string PlayerToForget()
{
    return Preferences::GetString(kForgetKey);
}

void SetForgotten()
{
    Preferences::DeleteKey(kForgetKey);
    Preferences::Save();
}

} // namespace Zelto::AccountDeletions
