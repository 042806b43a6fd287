#pragma once

#include <istream>
#include <string>

#include "engine/base/failure.h"

namespace desk {

/// The next word of a console command; `what` names it when it is missing or no T.
template <class T = std::string>
T NextWord(std::istream& words, std::string_view what)
{
    T value;
    if (!(words >> value))
        engine::Fail("Expected {}", what);
    return value;
}

inline std::string RestOfLine(std::istream& words)
{
    std::string rest;
    std::getline(words >> std::ws, rest);
    return rest;
}

} // namespace desk
