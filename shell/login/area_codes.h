#pragma once

#include <array>
#include <string>

namespace Zelto {

struct AreaCode
{
    const char* shown;
    const char* prefix;
    const char* phonePattern; ///< Searched for, and anchored only at the end.

    bool Accepts(const std::string& number) const;
    /// Address books write it as "+86 138…", which a parent may paste.
    std::string WithoutPrefix(const std::string& number) const;
};

/// The first is the mainland's, whose prefix is never sent.
inline constexpr std::array<AreaCode, 4> kAreaCodes = {{
    {"+86", "86", R"(1[345789]\d{9}$)"},
    {"+852", "852", R"([569]\d{7}$)"},
    {"+853", "853", R"([6]\d{7}$)"},
    {"+886", "886", R"(09\d{8}$)"},
}};

} // namespace Zelto
