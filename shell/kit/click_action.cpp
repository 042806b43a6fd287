/*
 * Wraps actions so that the click sound plays before they run, and attaches them to buttons.
 */
#include "shell/kit/click_action.h"

#include "foundation/audio/audio_manager.h"

namespace Zelto {

Action ClickAction::Create(Action action)
{
    return Unowned([action = std::move(action)] {
        AudioManager::PlayButtonClickEffect();
        action();
    });
}

void ClickAction::Bind(const Ref<Button>& button, Action action)
{
    // Binding again replaces the handler, so a reused button never answers twice.
    button->onClick.Clear();
    button->onClick.Add(Create(std::move(action)));
}

Action ClickAction::Close(Ref<Object> object)
{
    // Already has the sound; passed through Bind it would play twice.
    return Create(Unowned([object] { object->SetActive(false); }));
}

void ClickAction::AddTriggerListener(const Ref<Object>& object, Action action)
{
    // Repeated calls share one ClickHandler and add up.
    const auto handler = object->Find<ClickHandler>();
    (handler ? handler : object->Add<ClickHandler>())->onClick.Add(std::move(action));
}

} // namespace Zelto
