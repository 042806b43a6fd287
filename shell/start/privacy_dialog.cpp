#include "shell/start/privacy_dialog.h"

#include "engine/device/device.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "foundation/app/app_config.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "shell/kit/click_action.h"

namespace Zelto {

COMPONENT(PrivacyDialog);

void PrivacyDialog::Show(Object& owner, Action agreeCallback)
{
    const auto dialog = SceneObjectGenerator::FindOrCreate<PrivacyDialog>(owner, "App/Prefabs/PrivacyDialog", false);
    dialog->mAgreeCallback = std::move(agreeCallback);
    dialog->SetActive(true);
}

void PrivacyDialog::OnCreated()
{
    ClickAction::Bind(Get<Button>("Dialog/Agree"), {this, [this] { Answer(mAgreeCallback); }});
    ClickAction::Bind(Get<Button>("Dialog/Disagree"), {this, [this] { Answer(Device::Quit); }});

    const Ref<Object> policy = Get("Dialog/Content/Viewport/Content");
    policy->Get<Button>("Link1")->onClick.Add([] { Device::OpenUrl(AppConfig::URL_PRIVACY()); });
    policy->Get<Button>("Link2")->onClick.Add([] { Device::OpenUrl(AppConfig::URL_TERMS()); });
}

void PrivacyDialog::OnStarted()
{
    Get<ScrollView>("Dialog/Content")->SetNormalisedY(1);
}

void PrivacyDialog::Answer(const Action& then)
{
    SetActive(false);
    then();
}

} // namespace Zelto
