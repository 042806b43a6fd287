#include "games/cardalphabet/tree/data/tree_words.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/navigation/game_scene_manager.h"

namespace Zelto::Card::Alphabet {

void TreeWords::Report(std::string_view event)
{
    EventTracker::SendEvent(event, {{"level", std::to_string(Data().GetCurLevel())}});
}

Sequence TreeWords::PopIn(Prop prop, float most)
{
    return Sequence().Append(TweenScale(prop, most, 0.4f)).Append(TweenScale(prop, 1, 0.2f));
}

Sequence TreeWords::PopOut(Prop prop)
{
    return Sequence().Append(TweenScale(prop, 1.2f, 0.2f)).Append(TweenScale(prop, 0, 0.4f));
}

void TreeWords::LeaveLevel(int stars, int score, int questionId)
{
    Data().CloseRecognition();
    AudioManager::PlayButtonClickEffect();
    Data().SetLevelCompleted(stars, score, questionId);
    Data().SetBackToLevel(true);
    GameSceneManager::LoadSceneAsync(GameDataManager::kMapScene);
}

} // namespace Zelto::Card::Alphabet
