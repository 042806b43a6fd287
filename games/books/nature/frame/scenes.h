#pragma once

#include "games/books/frame/scenes/drawing_scene.h"
#include "games/books/frame/scenes/pointing_scene.h"
#include "games/books/nature/data/game_data_manager.h"

namespace Zelto::Nature {

using BehaviourExtension = PictureBook::BookVoices<GameDataManager>;

} // namespace Zelto::Nature
