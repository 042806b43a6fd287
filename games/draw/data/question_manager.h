#pragma once

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw::QuestionManager {

/// The current level's variant, of `count`. Ask before the play is counted.
inline int GetQuestion(int count)
{
    return GameDataManager::GetInstance().GetQuestion(count);
}

} // namespace Zelto::Draw::QuestionManager
