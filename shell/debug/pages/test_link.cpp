#include "foundation/navigation/game_scene_manager.h"
#include "shell/kit/click_action.h"

namespace Zelto {

/// Makes a button lead from one developers' page to another.
class TestLink final : public Component
{
public:
    std::string scene;
    Ref<Object> shows, hides;
    FIELDS(scene, shows, hides)

private:
    void OnCreated() override { ClickAction::Bind(Get<Button>(), {this, &TestLink::Follow}); }

    void Follow()
    {
        if (!scene.empty())
            GameSceneManager::LoadSceneAsync(scene);
        if (shows)
            shows->SetActive(true);
        if (hides)
            hides->SetActive(false);
    }
};

COMPONENT(TestLink);

} // namespace Zelto
