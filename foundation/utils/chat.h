#pragma once

#include <string>

namespace Zelto {

/// A line of the mascot's dialogue.
struct Chat
{
    std::string text;
    std::string audio; ///< The voice that is played with it.
};

} // namespace Zelto
