#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

namespace engine {

/// The finite number that a text is from its first character to its last; none for any other text.
template <class Number, class... Base>
std::optional<Number> ParseNumber(std::string_view text, Base... base)
{
    Number number{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number, base...);
    if (error != std::errc() || stop != end || !std::isfinite(double(number)))
        return {};
    return number;
}

} // namespace engine
