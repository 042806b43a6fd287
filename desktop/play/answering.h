#pragma once

#include "desktop/doors/games/game.h"

namespace desk {

/// Does what the running game wants.
struct Answerer
{
    /// Plays a line to its end.
    std::function<void(const std::string& line)> play;
    /// Once this holds, no further move is made.
    std::function<bool()> isOver = [] { return false; };

    /// Makes the moves, and gives the game a moment to take notice. If what a move waits for does not come, the rest
    /// is left undone, and the result says why; else it is empty.
    std::string Fulfil(const Wish& wish, bool rightly) const;
};

} // namespace desk
