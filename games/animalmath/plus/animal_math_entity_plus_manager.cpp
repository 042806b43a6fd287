#include "games/animalmath/plus/animal_math_entity_plus_manager.h"

#include "engine/scene/scene.h"
#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {

COMPONENT(AnimalMathEntityPlusManager);

void AnimalMathEntityPlusManager::SetState(State state)
{
    if (std::exchange(gameState, state) != state && state == State::Result) {
        GameDataManager::instance.preSceneName = Scene::Name();
        Scene::Load("AnimalMathFeed");
    }
}

} // namespace AnimalMath
