#include "foundation/net/host_resolver.h"

#include "engine/storage/preferences.h"
#include "foundation/player_pref_keys.h"
#include "foundation/settings.h"

namespace Zelto {

HostResolver& HostResolver::Get()
{
    static HostResolver resolver;
    return resolver;
}

HostResolver::HostResolver() : mHostIndex(Preferences::GetInt(PlayerPrefKeys::KEY_SERVICE_HOST_INDEX))
{
    if (mHostIndex < 0 || mHostIndex >= std::ssize(GetBuildSettings().apiHosts))
        mHostIndex = 0;
}

std::string HostResolver::GetHost() const
{
    const std::string& builtIn = GetBuildSettings().apiHosts[mHostIndex];
    return "https://" + Preferences::GetString(PlayerPrefKeys::KEY_SERVICE_HOST, builtIn);
}

void HostResolver::ReportError()
{
    if (++mHostUnreachableCount < HOST_UNREACHABLE_SWITCH_THRESHOLD)
        return;
    mHostUnreachableCount = 0;
    mHostIndex = (mHostIndex + 1) % std::ssize(GetBuildSettings().apiHosts);
    Preferences::SetInt(PlayerPrefKeys::KEY_SERVICE_HOST_INDEX, mHostIndex);
    Preferences::Save();
}

} // namespace Zelto
