#include "shell/kit/alert_dialog.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/log/log.h"
#include "shell/kit/click_action.h"

namespace Zelto {

COMPONENT(AlertDialog);

AlertDialog::Builder& AlertDialog::Builder::SetTitle(std::string title)
{
    mConfig.title = std::move(title);
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetContent(std::string content)
{
    mConfig.content = std::move(content);
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetPositiveButton(std::string text, Action action, bool autoClose)
{
    mConfig.positiveText = std::move(text);
    mConfig.onPositiveClick = std::move(action);
    mConfig.positiveAutoClose = autoClose;
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetNegativeButton(std::string text, Action action, bool autoClose)
{
    mConfig.negativeText = std::move(text);
    mConfig.onNegativeClick = std::move(action);
    mConfig.negativeAutoClose = autoClose;
    return *this;
}

AlertDialog::Builder& AlertDialog::Builder::SetCancellable(bool cancellable)
{
    mConfig.cancellable = cancellable;
    return *this;
}

Ref<AlertDialog> AlertDialog::Show(const Ref<Object>& owner, const Config& config)
{
    const auto dialog = SceneObjectGenerator::FindOrCreate<AlertDialog>(owner, "App/Prefabs/AlertDialog");
    if (!dialog) {
        Log::E("Failed to create AlertDialog!");
        return {};
    }
    dialog->SetActive(true);
    dialog->Configure(config);
    return dialog;
}

void AlertDialog::OnCreated()
{
    mDialogInitHeight = Get("Background")->Size().y;
    Get<Button>()->onClick.Add(ClickAction::Close(object()));
}

void AlertDialog::Configure(const Config& config)
{
    Get<Button>()->clickable = config.cancellable;
    Get<Text>("Background/Title")->text = config.title;
    const auto content = Get<Text>("Background/Content");
    content->text = config.content;

    ConfigureButton("Background/Buttons/ButtonPositive", config.positiveText,
                    config.positiveText.empty() ? _PositiveDefaultImage : _PositiveTextBackgroundImage,
                    config.onPositiveClick, config.positiveAutoClose);
    ConfigureButton("Background/Buttons/ButtonNegative", config.negativeText,
                    config.negativeText.empty() ? _NegativeDefaultImage : _NegativeTextBackgroundImage,
                    config.onNegativeClick, config.negativeAutoClose);

    const Ref<Object> panel = Get("Background");
    panel->SetSize({panel->Size().x, mDialogInitHeight + content->PreferredHeight()});
}

void AlertDialog::ConfigureButton(std::string_view path, const std::string& text, SpritePtr sprite, Action action,
                                  bool autoClose)
{
    const Ref<Object> button = Get(path);
    button->Get<Text>("Text")->text = text;
    button->Get<Image>()->sprite = std::move(sprite);
    // Hiding comes first, so that the action can ask the next question in the same dialog.
    ClickAction::Bind(button->Get<Button>(), {this, [this, action, autoClose] {
                                                  if (autoClose)
                                                      SetActive(false);
                                                  action();
                                              }});
}

} // namespace Zelto
