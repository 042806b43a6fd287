/*
 * Writes records and lists straight into the caller's string by recursion, and hands maps, texts
 * and other values to ToJson, which builds a tree for that value alone.
 */
#pragma once

#include <ranges>

#include "engine/storage/json.h"

namespace engine {

/// Appends what ToJson gives, without a tree of values in between: for lists of thousands.
template <class T>
void AppendJson(std::string& text, const T& value)
{
    // The first call adds nothing, later ones a comma, so an empty list gives "[]".
    auto separate = [&text, isFirst = true]() mutable { text += std::exchange(isFirst, false) ? "" : ","; };
    if constexpr (Record<T>) {
        text += '{';
        const_cast<T&>(value).VisitFields([&](std::string_view name, const auto& field) {
            separate();
            // Names go in unescaped, so they must hold no quotes or backslashes.
            text.append("\"").append(name).append("\":");
            AppendJson(text, field);
        });
        text += '}';
    } else if constexpr (std::ranges::range<T> && !std::is_convertible_v<const T&, Json> && !json_detail::Map<T>) {
        text += '[';
        for (const auto& item : value) {
            separate();
            AppendJson(text, item);
        }
        text += ']';
    } else if constexpr (std::same_as<T, std::int64_t>) {
        text += std::to_string(value);
    } else {
        // Texts come here although they are ranges, because they convert to Json.
        text += ToJson(value);
    }
}

} // namespace engine
