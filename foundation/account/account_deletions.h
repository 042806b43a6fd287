#pragma once

#include <string>

#include "engine/base/callback.h"
#include "foundation/account/account.h"
#include "foundation/prelude.h"

/// Deletions of accounts at the backend. Each stays asked for, also over restarts, until the backend has answered it.
/// It carries the old account's own session, and so cannot hit a new one of the same number.
namespace Zelto::AccountDeletions {

/// `onFailure` runs when the first try does not delete the account.
void Ask(const Account& account, Action onFailure);

/// Goes on with those that an earlier run has left. Once at start.
void Resume();

/// Tries once more to finish those of this number. Logging in before would lead into the account that is to go.
/// The callback hears whether none is left.
void Finish(const std::string& phone, Callback<bool> onDone);

} // namespace Zelto::AccountDeletions
