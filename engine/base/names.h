#pragma once

#include <array>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

namespace engine {

/// As scene files write it: "Shop.Counter" for Shop::Counter, and "Image" for the engine's own.
std::string ClassName(const std::type_info& type);

/// ASCII letters only; everything else stays.
std::string LowerCase(std::string_view text);

/// Read from the compiler's own name for this function, which ends in "value = Ease::Linear]".
template <auto value>
constexpr auto EnumeratorName()
{
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_suffix(1);
    text.remove_prefix(text.find_last_of(": )") + 1);
    return text[0] <= '9' ? std::string_view() : text;
}

/// The names of an enum class's values 0 to 63, empty where there is no such value.
template <class Enum>
constexpr auto kEnumNames = []<int... values>(std::integer_sequence<int, values...>)
{
    return std::array<std::string_view, sizeof...(values)>{EnumeratorName<Enum(values)>()...};
}
(std::make_integer_sequence<int, 64>());

} // namespace engine
