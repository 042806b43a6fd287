/*
 * Holds one set of build settings for the whole process, with the defaults until another replaces
 * it.
 */
#include "foundation/settings.h"

namespace Zelto {
namespace {

BuildSettings& CurrentBuildSettings()
{
    static BuildSettings settings;
    return settings;
}

} // namespace

const BuildSettings& GetBuildSettings()
{
    return CurrentBuildSettings();
}

void SetBuildSettings(BuildSettings settings)
{
    // Has to precede the move, which takes the contents of settings.
    SetWebSettings(settings.web);
    CurrentBuildSettings() = std::move(settings);
}

} // namespace Zelto
