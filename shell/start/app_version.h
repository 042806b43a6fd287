#pragma once

#include "foundation/net/replies.h"

#include <optional>

namespace Zelto {

/// What the backend last said about a newer version of the app.
struct AppVersion
{
    /// The home screen has offered an optional upgrade in this run.
    static inline bool displayed = false;

    /// Asks in the background. Without a reply the stored answer stays.
    static void Check();
    /// None once that version is installed, whatever the backend has said before.
    static std::optional<UpgradeInfo> GetUpgradeInfo();
};

} // namespace Zelto
