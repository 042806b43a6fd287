#pragma once

#include "engine/widgets/button.h"
#include "foundation/prelude.h"

/// Click handlers that begin with the click sound, as every button of the shell does.
namespace Zelto::ClickAction {

Action Create(Action action);
/// Replaces all of the button's handlers, also those of its scene file.
void Bind(const Ref<Button>& button, Action action);
/// Hides the object.
Action Close(Ref<Object> object);

/// Lets any object that takes touches be clicked, without a sound.
void AddTriggerListener(const Ref<Object>& object, Action action);

} // namespace Zelto::ClickAction
