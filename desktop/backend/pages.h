#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace desk {

/// The HTML of the product page, the terms of use or the privacy policy.
std::optional<std::string> WebPageAt(std::string_view path);

} // namespace desk
