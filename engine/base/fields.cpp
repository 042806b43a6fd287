/*
 * Cuts the next name off a list parted by commas or spaces: "a, b" gives "a" and leaves ", b".
 */
#include "engine/base/fields.h"

namespace engine {

std::string_view TakeFieldName(std::string_view& names)
{
    names.remove_prefix(names.find_first_not_of(", "));
    const std::string_view name = names.substr(0, names.find_first_of(", "));
    names.remove_prefix(name.size());
    return name;
}

} // namespace engine
