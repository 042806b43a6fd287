/*
 * Checks a phone number against a region's pattern and strips a country prefix from it.
 */
#include "shell/login/area_codes.h"

#include <regex>

namespace Zelto {

bool AreaCode::Accepts(const std::string& number) const
{
    return std::regex_search(number, std::regex(phonePattern));
}

std::string AreaCode::WithoutPrefix(const std::string& number) const
{
    // The prefix goes only if the rest still matches, so a number that merely begins with it stays
    // whole.
    for (const std::string& start : {std::string(prefix), "00" + std::string(prefix)})
        if (number.starts_with(start) && Accepts(number.substr(start.size())))
            return number.substr(start.size());
    return number;
}

} // namespace Zelto
