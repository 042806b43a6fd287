/*
 * Keeps the logged-in account in memory and on the device, and squares it with the backend. Init
 * reads it from the stores, and SetAccount is what replaces it afterwards, in both places.
 * AutoLogin sends the session and hands a usable answer or a refusal to Refresh, which goes
 * through SetAccount. A counter in the preferences marks a profile that the backend has not
 * confirmed; it outlives a restart and makes Refresh keep the local choices and send them again.
 */
#include "foundation/account/player_account_manager.h"

#include "engine/storage/preferences.h"
#include "engine/storage/secure_store.h"
#include "foundation/app/memory_cache.h"
#include "foundation/log/log.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"

namespace Zelto {
namespace {

constexpr const char* kSessionKey = "user-session";
constexpr const char* kAgeKey = "user-age";
constexpr const char* kUnsentProfileKey = "user-unsentProfile"; ///< There while the backend has an older profile.
constexpr std::pair<const char*, std::string Account::*> kAccountTexts[] = {
    {"user-id", &Account::id},
    {"user-phone", &Account::phone},
    {"user-sex", &Account::sex},
    {"user-ageRange", &Account::ageRange},
    {"user-profilePhoto", &Account::avatar},
    {"user-email", &Account::email},
    {"user-name", &Account::name},
    {"user-birthday", &Account::birthday},
};

/// Earlier versions kept the session among the plain preferences.
void MoveOldSessionToSecureStore()
{
    if (!Preferences::HasKey(kSessionKey))
        return;
    // A session already in the secure store is the newer one and stays. The old entry goes only
    // after the copy, so a run that ends in between just moves it again.
    if (!SecureStore::Get(kSessionKey))
        SecureStore::Set(kSessionKey, Preferences::GetString(kSessionKey));
    Preferences::DeleteKey(kSessionKey);
    Preferences::Save();
}

std::optional<Account> ReadStoredAccount()
{
    const auto session = SecureStore::Get(kSessionKey);
    // The session alone decides: without it, any other texts left in the preferences don't make an
    // account.
    if (!session)
        return std::nullopt;
    Account account{.session = *session, .age = Preferences::GetInt(kAgeKey)};
    for (const auto& [key, field] : kAccountTexts)
        account.*field = Preferences::GetString(key);
    return account;
}

void StoreAccount(const Account& account)
{
    for (const auto& [key, field] : kAccountTexts)
        Preferences::SetString(key, account.*field);
    Preferences::SetInt(kAgeKey, account.age);
    Preferences::Save();
    SecureStore::Set(kSessionKey, account.session); // last, because it is what says "logged in"
}

void DeleteStoredAccount()
{
    // First, the reverse of StoreAccount: if the run ends halfway, what is left reads as logged
    // out.
    SecureStore::Delete(kSessionKey);
    for (const auto& [key, field] : kAccountTexts)
        Preferences::DeleteKey(key);
    Preferences::DeleteKey(kAgeKey);
    Preferences::Save();
}

// None for a refusal as well as for an unreadable or incomplete answer; AutoLogin has to tell
// these apart by the response itself.
std::optional<Account> AccountOfSessionCheck(const Response& response)
{
    const auto envelope = response.GetBizBody<UserData>();
    const bool isGood = envelope && envelope->IsBizOk() && envelope->data && envelope->data->IsWhole();
    Log::I(isGood ? "Account auto login success!" : "Account auto login failed!");
    return isGood ? std::optional(Account::From(*envelope->data)) : std::nullopt;
}

} // namespace

PlayerAccountManager& PlayerAccountManager::GetInstance()
{
    static PlayerAccountManager sInstance;
    return sInstance;
}

bool PlayerAccountManager::IsLogin()
{
    return GetInstance().mAccount.has_value();
}

Account* PlayerAccountManager::GetAccount()
{
    return mAccount ? &*mAccount : nullptr;
}

std::optional<std::string> PlayerAccountManager::GetAccountId() const
{
    return mAccount ? std::optional(mAccount->id) : std::nullopt;
}

void PlayerAccountManager::Init()
{
    MoveOldSessionToSecureStore();
    mAccount = ReadStoredAccount();
    Log::I(mAccount ? "Account is login!" : "Account is logout!");
}

void PlayerAccountManager::SetAccount(std::optional<Account> account)
{
    const bool wasLoggedIn = mAccount.has_value();
    // The new account counts as what the backend has, so the mark goes. Refresh must therefore
    // read it before it calls this.
    Preferences::DeleteKey(kUnsentProfileKey);
    if (account)
        StoreAccount(*account);
    else
        DeleteStoredAccount();
    mAccount = std::move(account);
    // Compares only whether there is an account, so a refresh leaves the cached indices alone and
    // the listeners unheard.
    if (mAccount.has_value() == wasLoggedIn)
        return;

    MemoryCache::RecentComplishedBookIndex = 0;
    MemoryCache::RecentUnlockedLevelIndex = 0;
    MemoryCache::ShouldInstallDevice = true;
    mOnAccountChangedListeners.Send();
}

void PlayerAccountManager::AddOnAccountChangedListener(Action listener)
{
    mOnAccountChangedListeners.Add(std::move(listener));
}

void PlayerAccountManager::RemoveOnAccountChangedListener(const Action& listener)
{
    mOnAccountChangedListeners.Remove(listener);
}

void PlayerAccountManager::AutoLogin(Callback<Account*> onSuccess, Callback<int, const std::string&> onFailure)
{
    // A guest counts as a success with null, without a request. SetAccount also clears the remains
    // of an account whose session is empty.
    if (!mAccount || mAccount->session.empty()) {
        SetAccount(std::nullopt);
        return onSuccess(nullptr);
    }
    const auto onReply = [this, onSuccess, onFailure, checked = mAccount->session](const Response& response) {
        if (!onSuccess.WouldRun()) // The family has gone on without the answer: it must not log them out in mid-game.
            return;
        std::optional<Account> account = AccountOfSessionCheck(response);
        // Neither a good account nor a refusal proves nothing about the session, so nobody is
        // logged out for it.
        if (!account && !response.IsRefusal())
            return onFailure(HttpClient::ERROR_TYPE_SERVER, "The answer says nothing about the session");
        // The parent may have logged out, or in anew, meanwhile: the reply is then about an account that is past.
        if (mAccount && mAccount->session == checked)
            Refresh(std::move(account));
        onSuccess(GetAccount());
    };
    HttpClient().SendRequest(CheckSessionRequest(mAccount->session), {this, onReply}, onFailure);
}

void PlayerAccountManager::Refresh(std::optional<Account> account)
{
    const bool isAheadOfBackend = account && Preferences::HasKey(kUnsentProfileKey);
    // SetAccount below deletes the mark and replaces mAccount, so both are read before it.
    // AutoLogin calls this only while there is an account, which makes the access to mAccount
    // good.
    if (isAheadOfBackend) {
        account->sex = mAccount->sex;
        account->ageRange = mAccount->ageRange;
    }
    SetAccount(std::move(account));
    if (isAheadOfBackend)
        SyncPlayerProfile();
}

void PlayerAccountManager::SyncPlayerProfile()
{
    if (!mAccount)
        return;
    // Counted, so that the answer to an earlier profile does not pass for one to this.
    const int unsent = Preferences::GetInt(kUnsentProfileKey) + 1;
    Preferences::SetInt(kUnsentProfileKey, unsent);
    StoreAccount(*mAccount);
    const auto onReply = [unsent](const Response& response) {
        const auto envelope = response.GetBizBody();
        // If a first profile is sent as 1 and a second as 2, the answer to the first finds 2 here
        // and leaves the mark for the second.
        if (envelope && envelope->IsBizOk() && Preferences::GetInt(kUnsentProfileKey) == unsent)
            Preferences::DeleteKey(kUnsentProfileKey);
    };
    HttpClient().SendRequest(SyncAccountProfileRequest(*mAccount), Unowned(onReply));
}

} // namespace Zelto
