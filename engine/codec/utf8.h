#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Takes the first character off a text that isn't empty. A byte that is not UTF-8 gives U+FFFD.
char32_t TakeCodePoint(std::string_view& text);
void AppendUtf8(std::string& text, char32_t character);

std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);

} // namespace engine
