/*
 * Stands in for a scene that could not be opened and offers a way back. A listener added at
 * start-up notes the name of each loaded scene that is marked as a landmark. On start the door
 * takes away the covers still up, and its button loads the last name noted.
 */
#include "shell/loading/closed_door.h"

#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/loading/scene_transfer.h"
#include "shell/loading/scene_transfer_util.h"

namespace Zelto {
namespace {

// The way back until a first landmark has loaded.
std::string sLastLandmark = "03.Home";

} // namespace

COMPONENT(ClosedDoor);

void ClosedDoor::FollowLandmarks()
{
    Scene::Loaded().Add([] {
        if (Scene::HasMark(Scene::Name(), "landmark"))
            sLastLandmark = Scene::Name();
    });
}

void ClosedDoor::OnStarted()
{
    // Both covers wait for the scene that did not come.
    if (const Ref<SceneTransferUtil> cover = Scene::First<SceneTransferUtil>())
        cover->OnClose();
    SceneTransfer::OpenIfPresent();

    Get<Button>("Back")->onClick.Add({this, &ClosedDoor::OnClickBack});
}

void ClosedDoor::OnClickBack()
{
    AudioManager::PlayButtonClickEffect();
    GameSceneManager::LoadSceneAsync(sLastLandmark);
}

} // namespace Zelto
