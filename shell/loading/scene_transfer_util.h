#pragma once

#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The behaviour of the scene "SceneTransfer": an animated cover that loads the navigation holder's
/// mTransferSceneName. Over a scene marked waitsForGame it stays until the game closes it.
class SceneTransferUtil final : public Component
{
public:
    /// For a game to listen on behalf of each new cover. It registers at file level, as a series does.
    static bool RegisterOnCreated(Callback<SceneTransferUtil&> listen);

    /// Ends a cover that waits for its game.
    void OnClose();

private:
    void OnCreated() override;
    void OnStarted() override;

    Routine LoadScene();
    void PlayOpening();
    void PlayClosing();

    Ref<Puppet> skele;
    std::string nextSceneName;
    Scene::HeldLoad async;
    bool isStartSkele = false;
    bool showAnimation = true;
    bool isDelay = false;
};

} // namespace Zelto
