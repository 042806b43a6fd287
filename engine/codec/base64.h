#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The standard alphabet, padded, in one line.
std::string EncodeBase64(std::string_view bytes);

/// Skips blanks and line breaks; fails on anything else that is not Base64.
std::string DecodeBase64(std::string_view text);

} // namespace engine
