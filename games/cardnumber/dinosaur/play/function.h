#pragma once

#include "games/cardnumber/dinosaur/play/obstacle.h"

/// Which blocks go. Each rule takes them out of play, and leaves their breaking to the caller.
namespace Zelto::CardNumber::Function {

/// Those on the line that have this number.
Obstacles EliminateNormal(int targetNumber);
/// All in view that have it.
Obstacles EliminateLightning(int targetNumber);
/// All in view that the blast reaches, the bomb too. Lightning and other bombs are listed, but stay in play.
Obstacles EliminateBomb(Obstacle& bomb);

} // namespace Zelto::CardNumber::Function
