/*
 * Picks the current level's variant from its play count, in turn: with three variants, plays 0, 1,
 * 2, 3 give 0, 1, 2, 0.
 */
#include "games/draw/data/question_manager.h"

#include "games/draw/data/game_data_manager.h"

namespace Zelto::Draw::QuestionManager {

int GetQuestion(int count)
{
    const GameDataManager& data = GameDataManager::GetInstance();
    const int plays = GameSave::Read()->PlayCountOf(data.GetCurrentGameChapterID(), data.GetCurrentGameLevelID());
    // A count of 0 cannot divide, so the play count itself comes back.
    return count == 0 ? plays : int(std::int64_t(plays) % count);
}

} // namespace Zelto::Draw::QuestionManager
