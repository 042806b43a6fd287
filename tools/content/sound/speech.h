#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "tools/content/sound/wave.h"

namespace content {

struct Speaker
{
    std::string_view name;
    std::string_view variant; ///< As the speech library calls it.
    int pitch;                ///< 0 to 100.
};

constexpr Speaker kSpeakers[] = {{"guide", "f3", 55}, {"child", "f4", 85}, {"man", "m3", 45}, {"giant", "m3", 15}};

/// Speaks Chinese, with English {in braces}, or English if there is no Chinese character. With `seconds` the pace is
/// fitted and the wave is exactly that long. Only the first speech of a process is the same each time.
Wave Speak(const std::string& sentence, const Speaker& speaker, std::optional<double> seconds = {});

} // namespace content
