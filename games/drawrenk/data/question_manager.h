#pragma once

#include "games/drawrenk/data/renk_data_manager.h"

namespace Zelto::DrawRENK::QuestionManager {

/// The current level's variant, of `count`. Ask before the play is counted.
inline int GetQuestion(int count)
{
    return RENKDataManager::GetInstance().GetQuestion(count);
}

} // namespace Zelto::DrawRENK::QuestionManager
