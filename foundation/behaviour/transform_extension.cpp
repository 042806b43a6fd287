/*
 * Adds click listeners to buttons, given the button, its object or a component beside it; each
 * form hands the action on to the one before, down to the button's onClick.
 */
#include "foundation/behaviour/transform_extension.h"

namespace Zelto::ComponentExtension {

void AddOnClickListener(const Ref<Button>& button, Action action)
{
    button->onClick.Add(std::move(action));
}

} // namespace Zelto::ComponentExtension

namespace Zelto::TransformExtension {

void SetActive(const Ref<Object>& object, bool active)
{
    object->SetActive(active);
}

void AddOnClickListener(const Ref<Object>& object, Action action)
{
    // Without a button the action is dropped silently.
    if (const Ref<Button> button = object->Find<Button>())
        ComponentExtension::AddOnClickListener(button, std::move(action));
}

} // namespace Zelto::TransformExtension

namespace Zelto::BehaviourExtension {

void AddOnClickListener(const Ref<Component>& behaviour, Action action)
{
    // The component must not be none: it is used without a test, unlike in the functions of
    // behaviour.cpp.
    TransformExtension::AddOnClickListener(behaviour->object(), std::move(action));
}

} // namespace Zelto::BehaviourExtension
