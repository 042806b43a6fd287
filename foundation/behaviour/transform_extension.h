#pragma once

#include "engine/scene/component.h"
#include "engine/widgets/button.h"
#include "foundation/prelude.h"

// Nothing calls what follows.

namespace Zelto::ComponentExtension {

/// Listeners that are there stay, and one that is added twice runs twice. Adds no click sound: see ClickAction.
void AddOnClickListener(const Ref<Button>& button, Action action);

} // namespace Zelto::ComponentExtension

namespace Zelto::TransformExtension {

void SetActive(const Ref<Object>& object, bool active);

/// The same for the object's own button. An object without one gets no listener.
void AddOnClickListener(const Ref<Object>& object, Action action);

/// None if there is no such descendant, or no such component on it.
template <class T>
Ref<T> GetComponent(const Ref<Object>& object, std::string_view path)
{
    return object->Find<T>(path);
}

} // namespace Zelto::TransformExtension

namespace Zelto::BehaviourExtension {

/// The same for the button beside the component.
void AddOnClickListener(const Ref<Component>& behaviour, Action action);

} // namespace Zelto::BehaviourExtension
