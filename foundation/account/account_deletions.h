#pragma once

#include <string>

#include "engine/base/callback.h"
#include "foundation/account/account.h"
#include "foundation/prelude.h"

/// Deletions of accounts at the backend. One that it doesn't answer is asked for again, also after a restart, as long
/// as the account is as it was at the parent's wish: what a child has won since is not to be lost. Where that cannot be
/// seen, the deletion has failed for good.
namespace Zelto::AccountDeletions {

/// Hears of a deletion that failed, and whether it is still tried.
using OnFailure = Callback<bool>;

/// Asks for the deletion of the account, whose player this tablet then has to forget.
void Ask(const Account& account, OnFailure onFailure);

/// Goes on with those that an earlier run has left. Once at start.
void Resume(const OnFailure& onFailure);

/// Tries once more to finish those of this number. Logging in before would lead into the account that is to go.
void Finish(const std::string& phone, Action onDone);

/// Whoever has logged in with this number goes on with an account that the backend has not deleted until then.
void Withdraw(const std::string& phone);

/// The player whose account was given up, until all that this tablet has of him is gone; else empty.
std::string PlayerToForget();
void SetForgotten();

} // namespace Zelto::AccountDeletions
