#pragma once

#include <string_view>

namespace content {

/// All speakers are made from the recordings of one man.
struct Speaker
{
    std::string_view name;
    double throat; ///< Above 1 the resonances rise, as in a smaller body.
    double hertz;  ///< The middle of the voice.
};

constexpr Speaker kSpeakers[] = {{"guide", 1.16, 205}, {"child", 1.28, 270}, {"man", 1, 125}, {"giant", 0.88, 90}};

} // namespace content
