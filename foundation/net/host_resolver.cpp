/*
 * Chooses the backend host by an index into the build's list, which GetHost reads on each call and
 * ReportError advances and stores.
 */
#include "foundation/net/host_resolver.h"

#include "engine/storage/preferences.h"
#include "foundation/player_pref_keys.h"
#include "foundation/settings.h"

namespace Zelto {
namespace {

const auto& HOSTS()
{
    return GetBuildSettings().apiHosts;
}

} // namespace

HostResolver& HostResolver::Get()
{
    static HostResolver RESOLVER;
    return RESOLVER;
}

HostResolver::HostResolver() : mHostIndex(Preferences::GetInt(PlayerPrefKeys::KEY_SERVICE_HOST_INDEX))
{
    // The stored index can outlast the list it was made for, so one out of range falls back to the
    // first host.
    if (mHostIndex < 0 || mHostIndex >= std::ssize(HOSTS()))
        mHostIndex = 0;
}

std::string HostResolver::GetHost() const
{
    const std::string& builtIn = HOSTS()[mHostIndex];
    return "https://" + Preferences::GetString(PlayerPrefKeys::KEY_SERVICE_HOST, builtIn);
}

void HostResolver::ReportError()
{
    // With a threshold of 2, the first error only counts and the second switches. Of three hosts,
    // index 2 wraps to 0.
    if (++mHostUnreachableCount < HOST_UNREACHABLE_SWITCH_THRESHOLD)
        return;
    mHostUnreachableCount = 0;
    mHostIndex = (mHostIndex + 1) % std::ssize(HOSTS());
    Preferences::SetInt(PlayerPrefKeys::KEY_SERVICE_HOST_INDEX, mHostIndex);
    Preferences::Save();
}

} // namespace Zelto
