#pragma once

#include <string>

namespace Varnoki::Utils {

/// Shows every mobile number in a text as 138****0000, also with a usual prefix, or inside escaped text.
std::string HidePhoneNumbers(std::string text);

} // namespace Varnoki::Utils
