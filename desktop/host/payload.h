#pragma once

#include <algorithm>
#include <array>
#include <string>

#include "desktop/play/words.h"
#include "engine/base/failure.h"

namespace desk {

/// Reads a payload of so many numbers between commas; fails on anything else.
template <size_t count>
std::array<double, count> NumbersOf(std::string_view payload)
{
    std::string text(payload);
    std::ranges::replace(text, ',', ' ');
    Words words(text);
    std::array<double, count> numbers{};
    size_t read = 0;
    while (read < count && !words.Done())
        numbers[read++] = words.Number();
    if (read < count || !words.Done())
        engine::Fail("\"{}\" should hold {} number(s)", payload, count);
    return numbers;
}

} // namespace desk
