#pragma once

#include <string>
#include <string_view>

namespace content {

/// A run of digits in Chinese characters: "105" is 一百零五. `following` is the text after it, since 2 is 两 where it
/// counts something. What is too long for a number, or starts with 0, is read digit by digit.
std::string NumberInCharacters(std::string_view digits, std::string_view following);

} // namespace content
