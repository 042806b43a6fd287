#pragma once

#include <optional>
#include <string>

#include "engine/base/callback.h"
#include "foundation/account/account.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Holds the one account that the app knows, or none for a guest, and keeps it across runs.
class PlayerAccountManager
{
public:
    static PlayerAccountManager& GetInstance();
    static bool IsLogin();

    /// Null for a guest; good until the next SetAccount. Changes made in place are kept only by SyncPlayerProfile.
    Account* GetAccount();
    std::optional<std::string> GetAccountId() const;

    /// Reads the stored account. Once at start.
    void Init();

    /// Logs in, refreshes, or with none logs out.
    void SetAccount(std::optional<Account> account);

    /// Listeners hear of logging in and out, not of one account replacing another.
    void AddOnAccountChangedListener(Action listener);
    void RemoveOnAccountChangedListener(const Action& listener);

    /// Has the backend check the session. `onSuccess` gets the refreshed account, or null when the backend refused it
    /// and so logged the parent out. `onFailure` gets HttpClient's error type and message, and the account stays.
    void AutoLogin(Callback<Account*> onSuccess, Callback<int, const std::string&> onFailure);

    /// Stores the profile and sends it; until the backend has taken it, again after each AutoLogin.
    void SyncPlayerProfile();

private:
    void Refresh(std::optional<Account> account);

    std::optional<Account> mAccount;
    Event<> mOnAccountChangedListeners;
};

} // namespace Zelto
