/*
 * Keeps one list of doors sorted by name, which each door joins in its own constructor.
 */
#include "desktop/app/door.h"

#include <algorithm>

namespace desk {
namespace {

std::vector<const Door*>& DeclaredDoors()
{
    // Built at the first call, whichever file's door is constructed first.
    static std::vector<const Door*> doors;
    return doors;
}

} // namespace

Door::Door(std::string_view name, Steps steps) : name(name), steps(std::move(steps))
{
    auto& doors = DeclaredDoors();
    doors.insert(std::ranges::upper_bound(doors, name, {}, &Door::name), this);
}

const std::vector<const Door*>& Door::All()
{
    return DeclaredDoors();
}

} // namespace desk
