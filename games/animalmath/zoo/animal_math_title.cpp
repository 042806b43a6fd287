#include "engine/widgets/button.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/animalmath/zoo/zoo_scene.h"

namespace AnimalMath {

/// The title as a scene of its own. Nothing leads here: the map shows the title itself while it loads.
class AnimalMathTitle final : public ZooScene
{
    static constexpr float kSeconds = 2.7f;

    void OnStarted() override
    {
        Get<Button>("backBtn")->onClick.Add([] { GameSceneManager::TransferTo("03.Home", "LoadSceneWithLeave"); });
        Get<Button>("enterBtn")->onClick.Add(Enter);
        Music("BGM_scene1");
        Voice("zuri_1");
        After(kSeconds, Action(Enter));
    }

    static void Enter() { GameSceneManager::TransferTo(kMapScene, "LoadSceneWithLeave"); }
};

COMPONENT(AnimalMathTitle);

} // namespace AnimalMath
