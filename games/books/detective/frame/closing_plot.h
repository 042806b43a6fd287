#pragma once

#include "engine/scene/component.h"
#include "games/books/detective/data/game_data_manager.h"

namespace Zelto::TOLV {

/// The plot in which the thief of the current level is caught. It hides itself before `then` runs.
void PlayClosingPlot(Object& screen, const PagePayload& page, Action then);

} // namespace Zelto::TOLV
