#pragma once

#include "games/books/detective/data/game_data_manager.h"
#include "games/books/frame/scenes/drawing_scene.h"
#include "games/books/frame/scenes/pointing_scene.h"

namespace Zelto::TOLV {

using BehaviourExtension = PictureBook::BookVoices<GameDataManager>;

} // namespace Zelto::TOLV
