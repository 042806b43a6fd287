#pragma once

#include <string>

namespace desk {

/// The code that lets this number in, however much of its area code is given; empty once it no longer holds.
std::string LoginCodeOf(const std::string& phone);

} // namespace desk
