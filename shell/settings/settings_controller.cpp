/*
 * Shows one settings object, which is created when none is found, and opens its pages. Requests
 * from below arrive by name in Perform, which turns them into calls.
 */
#include "shell/settings/settings_controller.h"

#include "foundation/behaviour/scene_object_generator.h"

namespace Zelto {

COMPONENT(SettingsController);

void SettingsController::Show(const Ref<Object>& owner, const Ref<Object>& parent)
{
    const auto settings = SceneObjectGenerator::FindOrCreate<SettingsController>(owner, "App/Prefabs/Settings");
    settings->SetActive(true);
    // Also done for settings that already existed, since each call may name another parent.
    settings->object().SetParent(parent, Keep::Local);
}

void SettingsController::OnStarted()
{
    mPlayingMethod = Get("PlayingMethodPage");
    morelnformation = Get("MoreInformationPage");
}

bool SettingsController::Perform(std::string_view operation)
{
    if (operation == "ShowPlayingMethodPage")
        ShowPlayingMethodPage();
    else if (operation == "ShowMoreInformation")
        ShowMoreInformation();
    else if (operation == "CloseSettings")
        CloseSettings();
    else
        return false;
    // True means that the name was known; an unknown one changes nothing.
    return true;
}

} // namespace Zelto
