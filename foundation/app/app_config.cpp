/*
 * Builds the addresses of the app's web pages from the hosts in the build settings, and decides
 * two exceptions of the set-up guide from the channel and device model in HostValues.
 */
#include "foundation/app/app_config.h"

#include "foundation/app/host_values.h"
#include "foundation/settings.h"

namespace Zelto {

std::string AppConfig::URL_OFFICIAL_WEB()
{
    return "https://" + GetBuildSettings().webSiteHost + "/product";
}

std::string AppConfig::URL_TERMS()
{
    return "https://" + GetBuildSettings().documentHost + "/static/zelto/terms.html";
}

std::string AppConfig::URL_PRIVACY()
{
    return "https://" + GetBuildSettings().documentHost + "/static/zelto/privacy.html";
}

bool AppChannels::SkipDeviceInstallation()
{
    return HostValues::CHANNEL == CHANNEL_PARTNER_3;
}

bool AppChannels::IsDeviceInstallationDefaultOK()
{
    const std::string& marker = GetBuildSettings().builtInReflectorMarker;
    // An empty marker is ruled out first, since find would match it in every model name.
    return HostValues::CHANNEL == CHANNEL_PARTNER_1 || HostValues::CHANNEL == CHANNEL_PARTNER_2 ||
           (!marker.empty() && HostValues::DEVICE_MODEL.find(marker) != std::string::npos);
}

} // namespace Zelto
