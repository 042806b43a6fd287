#include "games/cardalphabet/tree/data/tree_words.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::Card::Alphabet {

void TreeWords::Report(std::string_view event)
{
    EventTracker::SendEvent(event, {{"level", std::to_string(Data().GetCurLevel())}});
}

void TreeWords::LeaveLevel(int stars, int score, int questionId)
{
    Data().CloseRecognition();
    Data().SetLevelCompleted(stars, score, questionId);
    Data().SetBackToLevel(true);
    GameSceneManager::LoadSceneAsync(GameDataManager::kMapScene);
}

} // namespace Zelto::Card::Alphabet
