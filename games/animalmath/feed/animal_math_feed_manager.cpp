/*
 * Starts the feeding controller in a scene shared with the puzzle and leads out of it again.
 * OnStarted tells the puzzle and the recognition which animal the level has, then enters Show, so
 * the instances it uses must exist by then. SetState passes Show and Tips on to the controller and
 * takes Result to the map.
 */
#include "games/animalmath/feed/animal_math_feed_manager.h"

#include "engine/scene/scene.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/puzzle/feed_controller.h"
#include "recognition/services/animal_service.h"
#include "shell/loading/scene_transfer.h"

namespace AnimalMath {

COMPONENT(AnimalMathFeedManager);

void AnimalMathFeedManager::OnCreated()
{
    // The first to be created stays the instance.
    if (!instance)
        instance = this;
}

void AnimalMathFeedManager::OnStarted()
{
    const int level = GameDataManager::instance.curLevel;
    AnimalPuzzle::FeedController::instance->SetAnimal(level);
    AnimalService::SetAnimalId(AnimalPuzzle::AnimalIdOf(level));
    SetState(State::Show);
}

void AnimalMathFeedManager::SetState(State state)
{
    // Setting the same state twice acts once. Playing is merely noted.
    if (std::exchange(gameState, state) == state)
        return;
    if (state == State::Show)
        AnimalMathFeedConroller::instance->PlayEnterFeedAnim();
    else if (state == State::Tips)
        AnimalMathFeedConroller::instance->PlayTips();
    else if (state == State::Result)
        BackLevelMap();
}

void AnimalMathFeedManager::BackLevelMap()
{
    GameDataManager::instance.preSceneName = Scene::Name();
    GameSceneManager::TransferTo("AnimalMap", "LoadSceneWithLeave");
}

void AnimalMathFeedManager::Back()
{
    GameSceneManager::TransferTo("03.Home", "LoadSceneWithLeave");
}

void AnimalMathFeedManager::ShowTransferScene(Action showCallback)
{
    SceneTransfer::CloseIfPresent(std::move(showCallback));
}

} // namespace AnimalMath
