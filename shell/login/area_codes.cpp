#include "shell/login/area_codes.h"

#include <regex>

namespace Zelto {

bool AreaCode::Accepts(const std::string& number) const
{
    return std::regex_search(number, std::regex(phonePattern));
}

} // namespace Zelto
