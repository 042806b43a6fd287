/*
 * Keeps two kinds of flag in the preferences: an entered key for each id, such as PlanetEntered7,
 * and one recent key for all, so marking a planet recent unmarks the one before.
 */
#include "shell/home/planet.h"

#include "engine/storage/preferences.h"

namespace Zelto {
namespace {

constexpr const char* kEnteredKeyPrefix = "PlanetEntered";
constexpr const char* kRecentKey = "PlanetRecentEntered";

} // namespace

COMPONENT(Planet);

void Planet::SetEntered() const
{
    Preferences::SetInt(kEnteredKeyPrefix + std::to_string(mId), 1);
    Preferences::Save();
}

void Planet::SetRecent() const
{
    Preferences::SetInt(kRecentKey, mId);
    Preferences::Save();
}

bool Planet::IsRecent() const
{
    return Preferences::GetInt(kRecentKey) == mId;
}

} // namespace Zelto
