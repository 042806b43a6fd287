#pragma once

#include <string_view>

namespace Zelto::Draw {

/// What the mascot does on a code. Each level has a mascot of its own, so one name is another motion in each.
struct MascotState
{
    enum class Repeat
    {
        AsAsked,
        Looped,
        Once
    };

    int code; ///< Five digits read as chapter, two for the story, two for the step.
    std::string_view animation;
    Repeat repeat;
    std::string_view then; ///< Loops afterwards: when the animation completes, or …
    float thenAfter = 0;   ///< … this long after its start.
};

/// Null for an unknown code.
const MascotState* FindMascotState(int code);

} // namespace Zelto::Draw
