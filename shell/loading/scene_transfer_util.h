#pragma once

#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "games/kit/events/draw_events.h"

namespace Zelto {

/// The behaviour of the scene "SceneTransfer": an animated cover that loads the navigation holder's
/// mTransferSceneName. Over a scene marked waitsForGame it stays until that sends CMD_INITIAL_FINISH.
class SceneTransferUtil final : public Component
{
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

    Routine LoadScene();
    void PlayOpening();
    void PlayClosing();
    void OnClose(const EventArgument&);

    Ref<Puppet> skele;
    Ref<Object> mCloudTrans, mCloud1Trans;
    std::string nextSceneName;
    Scene::HeldLoad async;
    bool isStartSkele = false;
    bool showAnimation = true;
    bool isDelay = false;
};

} // namespace Zelto
